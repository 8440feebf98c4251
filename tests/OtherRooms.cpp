#include "engine/core/Asset.h"
#include "engine/render/Frame.h"
#include "engine/render/Pictures.h"

// For tests that leave out the rooms which know the assets: there, every name will do.
[[gnu::weak]] bool ModelName::Exists(const std::string&) { return true; }
[[gnu::weak]] bool MaterialName::Exists(const std::string&) { return true; }
[[gnu::weak]] bool SpriteName::Exists(const std::string&) { return true; }
[[gnu::weak]] bool SoundName::Exists(const std::string&) { return true; }
[[gnu::weak]] bool MotionName::Exists(const std::string&) { return true; }
[[gnu::weak]] bool AnimatorName::Exists(const std::string&) { return true; }

[[gnu::weak]] Picture FindPicture(const std::string&) { return {}; }
[[gnu::weak]] void DrawInWorld(void (*)(const float*)) {}
[[gnu::weak]] void AcceptSprites(bool (*)(const std::string&)) {}
