#pragma once
#include "engine/core/Ref.h"

#include <optional>
#include <string>
#include <vector>

class SceneObject;

// What everybody tells, offers, gives and takes while the player walks about, in one call. All else that the screen shows is
// UIController's.

inline constexpr const char* followTutorial = "Follow Tutorial Instrucions!"; // to who is ahead of his lessons
void Say(const std::string& text);                                           // as a toast
void Mention(const std::string& text);                                       // when nothing else is said, such as an arrival

// Icons of the hover line and of the action button.
enum class HoverInstructionType { Unknown = -1, General, Warning, Tools, GameStore };
enum class InteractType { Pick, Trash, Dust, Paint, Place };

// Holds what the screen shows about the thing that the player looks at. In every frame PlayerInteraction empties lookOffer, calls the thing's
// OnHoverItems, which fills it with the calls below, and shows it.
struct LookOffer {
	std::string hint; // on the hover line; "": none
	HoverInstructionType icon = HoverInstructionType::Unknown;
	std::string price; // for which the thing can be sold
	std::optional<InteractType> button;
	bool takesTap = false; // true with any button, and for what can be tapped without one
	std::vector<Ref<SceneObject>> outlined;
};
inline LookOffer lookOffer;

void Hint(const std::string& text, HoverInstructionType type = HoverInstructionType::General);
void Warn(const std::string& text); // why nothing happens here
void OfferPrice(int price);
void OfferOutline(Ref<SceneObject> thing);
void OfferAction(InteractType type = InteractType::Pick); // the action button does something with the thing
// The hint, the button and an outline around the thing.
void OfferTap(Ref<SceneObject> thing, const std::string& text, HoverInstructionType type = HoverInstructionType::General);

// Booked and shown; less than nothing is taken.
void Pay(int price);                                 // counts as spent, too
void Earn(int money, Ref<SceneObject> where = none); // heard there, else in the player's ear
void EarnVavod(int amount);
void EarnXP(int amount, bool useXPBooster = false);
