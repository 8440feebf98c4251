#pragma once
#include "engine/core/Ref.h"

#include <optional>
#include <string>
#include <vector>

class SceneObject;

// The everyday calls for telling the player something, offering him an action, and paying him. All else that the screen shows goes through
// UIController.

inline constexpr const char* followTutorial = "Follow Tutorial Instructions!"; // refuses what the lessons don't allow yet
void Say(const std::string& text);                                           // shows a toast
void Mention(const std::string& text);                                       // shows a toast once no other is shown, such as for an arrival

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
	bool takesTap = false; // true: a tap acts on the thing, with or without an action button
	std::vector<Ref<SceneObject>> outlined;
};
inline LookOffer lookOffer;

void Hint(const std::string& text, HoverInstructionType type = HoverInstructionType::General);
void Warn(const std::string& text); // a hint with the warning icon: why nothing can be done here
void OfferPrice(int price);
void OfferOutline(Ref<SceneObject> thing);
void OfferAction(InteractType type = InteractType::Pick); // the action button does something with the thing
// Shows the hint, the button and an outline around the thing.
void OfferTap(Ref<SceneObject> thing, const std::string& text, HoverInstructionType type = HoverInstructionType::General);

// The next four change a balance and show the change. Earn() and EarnVavod() take a negative amount away. Vavod is the second currency.
void Pay(int price);                                 // also counts as spent money
void Earn(int money, Ref<SceneObject> where = none); // where: the thing from which the coins are heard, if any
void EarnVavod(int amount);
void EarnXP(int amount, bool useXPBooster = false);
