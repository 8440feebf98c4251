#pragma once
#include <string>
#include <string_view>

// Names of things that the engine finds among the game's assets. A field of such a type is a text in
// content, and the loader reports a name that doesn't exist.

struct AssetName {
	std::string name;
	bool IsEmpty() const { return name.empty(); }
	bool operator==(const AssetName&) const = default;
};

inline const std::string& ToText(const AssetName& asset) { return asset.name; }
inline bool ReadText(std::string_view text, AssetName& asset) {
	asset.name = text;
	return true;
}

struct ModelName : AssetName { static bool Exists(const std::string& name); };    // a model of content/models
struct MaterialName : AssetName { static bool Exists(const std::string& name); }; // content/Materials.json
struct SpriteName : AssetName { static bool Exists(const std::string& name); };   // an icon, a model's picture or a plate
struct SoundName : AssetName { static bool Exists(const std::string& name); };    // a recipe of content/sounds
struct MotionName : AssetName { static bool Exists(const std::string& name); };   // content/Motions.json
struct AnimatorName : AssetName { static bool Exists(const std::string& name); }; // a file of content/animators
