/*
 * Checks how animators choose and play the clips of models and the motions of widgets. The tests
 * build objects while they are switched off, set parameters or ask for states by name, let frames
 * pass, and then read state names, joint heights or the motion values of a Rect. A frame lasts a
 * tenth of a second unless a test passes its own length, so frame counts stand for places in a
 * clip. Clips reach code by calling operations, which a listener on the same object writes down.
 * Models and graphs come from the project's content, so a change to a clip's length can upset the
 * counts.
 */
#include "tests/WorldTest.h"

#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/AnimatorGraph.h"
#include "engine/render/Model.h"
#include "engine/render/model/Models.h"
#include "engine/ui/Widgets.h"

#include <filesystem>

// Lists the operations that clips call.
class Listener : public Behaviour {
public:
	// Each call adds a word and a space, so comparing the whole string checks the order and the
	// number of calls at once.
	std::string calls;
	void OPERATION(OnSitAnimationComplete)() { calls += "sat "; }
	void OPERATION(OnStandAnimationComplete)() { calls += "stood "; }
	void OPERATION(hit)() { calls += "hit "; }
	// Throws instead of taking note, which lets a test see what the animator does when an
	// operation fails.
	void OPERATION(OpenDoor)() { throw std::runtime_error("jammed"); }
};
REGISTER(Listener)

class AnimatorTest : public WorldTest {
protected:
	AnimatorTest() { StartAnimation(world); }

	// The object is off while its components are added and their names are set. When Activate is
	// called, the model, the listener and the graph are all in place.
	Ref<Animator> NewAnimator(const std::string& model, const std::string& graph) {
		const Ref<SceneObject> object = NewObject("Somebody");
		object->Deactivate();
		object->Add<Model>()->model.name = model;
		object->Add<Listener>();
		const Ref<Animator> animator = object->Add<Animator>();
		animator->graph.name = graph;
		object->Activate();
		return animator;
	}
};

// The steps build on each other, because all of them change the same cow and earlier values stay.
// In the third step Speed is still 1 when IsEating becomes 1, so eating goes before walking; that
// is why Speed 0 changes nothing in the fourth. Milking in turn goes before eating, and when it
// ends, the cow eats again.
TEST_F(AnimatorTest, NumbersAndFlagsChooseTheState) {
	const Ref<Animator> cow = NewAnimator("cow", "animal");
	const struct {
		const char* parameter;
		float value;
		const char* state;
	} steps[] = {
		{"", 0, "idle"}, {"Speed", 1, "walk"}, {"IsEating", 1, "eat"}, {"Speed", 0, "eat"}, {"IsBeingMilked", 1, "milked"},
		{"IsBeingMilked", 0, "eat"}, {"IsEating", 0, "idle"}, {"unheardOf", 4, "idle"},
	};
	for (const auto& [parameter, value, state] : steps) {
		cow->Set(parameter, value);
		RunFrames(2);
		EXPECT_EQ(cow->State(), state) << parameter;
		// Even a parameter that changes no state keeps its value: unheardOf reads 4 while the cow
		// stays idle.
		EXPECT_EQ(cow->Get(parameter), value);
	}
	// Shows that the model was really posed and that not only the name of the state changed.
	EXPECT_FALSE(cow->Find<Model>()->Joints().empty());
}

TEST_F(AnimatorTest, ATriggeredClipPlaysToItsEnd) {
	const Ref<Animator> hen = NewAnimator("hen", "animal");
	RunFrames(1);
	// The trigger and the speed are given together, so lay and walk are both due. The triggered
	// state goes first and holds until its clip is over: after 28 frames it is still lay, after 33
	// (3.3 seconds) it is walk.
	hen->Trigger("LayEgg");
	hen->Set("Speed", 1);
	RunFrames(28); // 2.8 of the clip's three seconds
	EXPECT_EQ(hen->State(), "lay");
	RunFrames(5);
	EXPECT_EQ(hen->State(), "walk");
	// Four more seconds are longer than the clip, so a trigger that was still set would have had
	// time to start it again.
	RunFrames(40);
	EXPECT_EQ(hen->State(), "walk"); // the trigger is used up
}

TEST_F(AnimatorTest, FadesFromOnePoseToTheNext) {
	// Two equal animators that differ only in how they change over: one fades for a second, the
	// other switches at once.
	const Ref<Animator> faded = NewAnimator("customerWoman", "customer"), sudden = NewAnimator("customerWoman", "customer");
	const auto headHeight = [](const Ref<Animator>& animator) {
		Pose head;
		animator->Find<Model>()->FindJoint("head", head);
		return head.position.y;
	};
	// The state walk keeps its name but plays the clip sit, so the change shows as a head that
	// sinks by more than 0.2.
	for (const Ref<Animator>& one : {faded, sudden})
		one->ReplaceClip("walk", "sit");
	RunFrames(1, 0.01);
	const float standing = headHeight(faded);
	// Traced in seconds after this line: at 0.01 the head is still within 0.05 of its old height,
	// at 0.51 it is clearly lower, and at 1.11 the fade is over and both heads are level.
	faded->FadeTo("walk", 1);
	sudden->Play("walk");
	RunFrames(1, 0.01);
	EXPECT_NEAR(headHeight(faded), standing, 0.05f);
	EXPECT_LT(headHeight(sudden), standing - 0.2f);
	RunFrames(5);
	EXPECT_LT(headHeight(faded), standing - 0.05f);
	RunFrames(6);
	EXPECT_NEAR(headHeight(faded), headHeight(sudden), 0.05f);
}

TEST_F(AnimatorTest, ClipsCallOperationsOnce) {
	const Ref<Animator> guest = NewAnimator("customerLady", "cafeCustomer");
	const Ref<Listener> listener = guest->Find<Listener>();
	guest->Set("Move", 4);
	RunFrames(8);
	EXPECT_EQ(listener->calls, "");
	// The event lies between 0.8 and 2.8 seconds after the change, and by then the guest has gone
	// on to sit.
	RunFrames(20);
	EXPECT_EQ(listener->calls, "sat ");
	EXPECT_EQ(guest->State(), "sit");
	guest->Set("Move", 6);
	// Getting up adds just one word. A second "sat " would mean that an event was called again on
	// the way out.
	RunFrames(30);
	EXPECT_EQ(listener->calls, "sat stood ");

	// Events of the model's own clips are called, too. If one fails, the animator goes on.
	const Ref<Animator> guard = NewAnimator("workerGuard", "guard");
	guard->Set("AnimationState", 3);
	RunFrames(18);
	EXPECT_EQ(guard->Find<Listener>()->calls, "hit ");
	const Ref<Animator> driver = NewAnimator("workerDriver", "truckDriver");
	driver->Set("AnimationState", 2);
	RunFrames(20);
	// The exception from OpenDoor ends up in the log and doesn't leave RunFrames, and the driver
	// keeps its state.
	EXPECT_TRUE(WasLogged("jammed"));
	EXPECT_EQ(driver->State(), "openDoor");
}

TEST_F(AnimatorTest, PlaysByNameAndShowsAtOnce) {
	const Ref<Animator> dog = NewAnimator("dog", "dog");
	// Poses the model without a frame passing, so its joints can be read right after it was made.
	dog->ShowNow();
	const std::vector<float> before = dog->Find<Model>()->Joints();
	dog->Play("run");
	// A name that the graph doesn't have leaves the current state alone, so run goes on.
	dog->Play("noSuchState");
	EXPECT_EQ(dog->State(), "run");
	dog->ShowNow();
	EXPECT_NE(dog->Find<Model>()->Joints(), before);
	RunFrames(3);
	EXPECT_EQ(dog->State(), "run");
	EXPECT_FALSE(dog->IsOver());

	IfThere(NewObject("Nobody")->Find<Animator>())->Play("run"); // a missing one is harmless
	const Ref<Animator> bare = NewObject("Bare")->Add<Animator>(); // without model and states
	bare->Play("run");
	bare->Trigger("run");
	bare->ShowNow();
	RunFrames(2);
	EXPECT_EQ(bare->State(), "");
	// The check covers the whole test, so playing noSuchState must not log anything either.
	EXPECT_TRUE(lines.empty());
}

TEST_F(AnimatorTest, DisablingStopsItAndReplacedClipsChangeNoOthers) {
	const Ref<Animator> first = NewAnimator("customerWoman", "customer"), second = NewAnimator("customerWoman", "customer");
	// The lambda's plain auto return type gives a copy, so later frames can't change a pose that
	// was kept for comparison.
	const auto joints = [](const Ref<Animator>& animator) { return animator->Find<Model>()->Joints(); };
	RunFrames(1);
	first->Disable();
	const std::vector<float> still = joints(first);
	RunFrames(5);
	EXPECT_EQ(joints(first), still);
	first->Enable();
	RunFrames(1);
	EXPECT_NE(joints(first), still);

	// Both animators use the graph customer, but only the first gets the new clip. If the
	// replacement were written into something they share, the second would sit down too and the
	// heads would be level.
	first->ReplaceClip("idle", "sit");
	RunFrames(10);
	Pose seated, standing;
	first->Find<Model>()->FindJoint("head", seated);
	second->Find<Model>()->FindJoint("head", standing);
	EXPECT_LT(seated.position.y, standing.position.y - 0.2f);
}

TEST_F(AnimatorTest, FeetFollowTheGround) {
	const Ref<Animator> slow = NewAnimator("cow", "stroller"), fast = NewAnimator("cow", "stroller");
	RunFrames(1);
	EXPECT_EQ(slow->State(), "idle");
	for (int i = 0; i < 40; i++) {
		// Steps of 0.06 and 0.14 m in a tenth of a second are 0.6 and 1.4 m/s, the values expected
		// of pace. The test never sets pace itself; it comes from the movement of the object.
		slow->Object()->SetPosition({0, 0, float(i) * 0.06f});
		fast->Object()->SetPosition({0, 0, float(i) * 0.14f});
		RunFrames(1);
	}
	EXPECT_EQ(slow->State(), "walk");
	EXPECT_NEAR(slow->Get("pace"), 0.6f, 0.02f);
	EXPECT_NEAR(fast->Get("pace"), 1.4f, 0.05f);
}

TEST_F(AnimatorTest, EveryGraphFitsSomeModel) {
	std::set<std::string> clips{"rest", "closed"}; // these stand still
	for (const auto& [name, model] : ReadModels(PROJECT "/content/models"))
		for (const auto& [clip, data] : model.clips)
			clips.insert(clip);
	// A clip passes if some model has it, which need not be the model that the graph is used with.
	// The graph's name is the file's name without its extension.
	for (const auto& file : std::filesystem::directory_iterator(PROJECT "/content/animators"))
		for (const AnimatorState& state : AnimatorGraph::Named(file.path().stem())->states)
			EXPECT_TRUE(clips.contains(state.clip)) << file.path() << " " << state.name;
	// Whatever was logged while models and graphs were read becomes a failure of its own, so one
	// run shows all of them.
	for (const std::string& line : lines)
		ADD_FAILURE() << line;
}

TEST_F(AnimatorTest, AClipPlayerFadesAndEnds) {
	const Ref<SceneObject> object = NewObject("Chest");
	object->Add<Model>()->model.name = "coinChest";
	const Ref<ClipPlayer> player = object->Add<ClipPlayer>();
	EXPECT_FALSE(player->IsPlaying());
	player->Play("open");
	RunFrames(5);
	EXPECT_TRUE(player->IsPlaying());
	RunFrames(6);
	EXPECT_FALSE(player->IsPlaying()); // a clip that doesn't loop ends
	player->Play("idle");
	// Five seconds without an end: idle loops, and Stop is what ends it, at once.
	RunFrames(50);
	EXPECT_TRUE(player->IsPlaying());
	player->Stop();
	EXPECT_FALSE(player->IsPlaying());
}

TEST_F(AnimatorTest, AClipThatStartsAnywhereSkipsWhatLiesBefore) {
	// Ten guards, because a single start might happen to lie before the hit, where nothing could
	// be called by mistake.
	for (int i = 0; i < 10; i++) {
		const Ref<SceneObject> guard = NewObject("Guard");
		guard->Add<Model>()->model.name = "workerGuard";
		const Ref<Listener> listener = guard->Add<Listener>();
		const Ref<ClipPlayer> player = guard->Add<ClipPlayer>();
		// Both fields are set while the player is disabled, so they are in place when Enable is
		// called.
		player->Disable();
		player->startsAnywhere = true;
		player->clip = "attack";
		player->Enable();
		// A tenth of a millisecond is too short for the clip to reach an event except by rare
		// chance. A call would therefore come from the part that was skipped.
		RunFrames(1, 0.0001);
		EXPECT_EQ(listener->calls, "");
	}
}

TEST_F(AnimatorTest, ATakenThingStartsWhereItLies) {
	const Ref<Animator> worker = NewAnimator("workerLaundry", "laundryWorker");
	const auto handsHeight = [&] {
		Pose box;
		worker->Find<Model>()->FindJoint("box", box);
		return box.position.y;
	};
	RunFrames(1, 0.01);
	const float before = handsHeight();
	// Set before AnimationState, so the value is there when the next frame changes the state.
	worker->Set("place", 1); // in a machine
	worker->Set("AnimationState", 3);
	RunFrames(1, 0.01);
	// One hundredth of a second is enough for the hands to be 0.3 lower, so the change isn't
	// spread over a fade.
	EXPECT_LT(handsHeight(), before - 0.3f);
}

// ---- widgets

class MotionTest : public AnimatorTest {
protected:
	// Sets no graph; the states come from the motions alone. The order of the names matters where
	// a state has two: the first plays while the flag with the state's name is false, the second
	// once it is true.
	Ref<Animator> NewWidget(const std::map<std::string, std::vector<std::string>>& motions) {
		const Ref<SceneObject> object = NewObject("Widget");
		object->Deactivate();
		object->Add<Rect>();
		const Ref<Animator> animator = object->Add<Animator>();
		for (const auto& [state, names] : motions)
			for (const std::string& name : names)
				animator->motions[state].push_back({name});
		object->Activate();
		return animator;
	}
};

TEST_F(MotionTest, AFlagChoosesBetweenTwoMotions) {
	SetTimeScale(0); // widgets move in real time
	const Ref<Animator> list = NewWidget({{"MoveIn", {"slideRight", "slideLeft"}}});
	const Ref<Rect> rect = list->Find<Rect>();
	EXPECT_EQ(rect->motionOffset.x, 320); // it starts out of sight
	RunFrames(5);
	EXPECT_EQ(rect->motionOffset.x, 320);
	list->SetFlag("MoveIn", true);
	// After 0.2 seconds the list is on its way, and after 0.5 it stands at exactly 0. The exact
	// comparison is on purpose: a motion has to end on its last value, not near it.
	RunFrames(2);
	EXPECT_GT(rect->motionOffset.x, 0);
	EXPECT_LT(rect->motionOffset.x, 200);
	RunFrames(3);
	EXPECT_EQ(rect->motionOffset.x, 0);
	list->SetFlag("MoveIn", false);
	RunFrames(4);
	EXPECT_EQ(rect->motionOffset.x, 320);
	EXPECT_EQ(rect->offset, Vec2()); // the offset that the screen sets stays as it is
}

TEST_F(MotionTest, StatesPlayByNameOrByThemselves) {
	// The map sorts its keys, so Close is filled in before Open. That Open plays by itself doesn't
	// come from the order written here.
	const Ref<Animator> window = NewWidget({{"Open", {"panelOpen"}}, {"Close", {"panelClose"}}});
	const Ref<Rect> rect = window->Find<Rect>();
	// No frame has passed yet, but the rect already shows the start of Open. Otherwise the window
	// would appear at full size for a moment before it grows.
	EXPECT_EQ(rect->motionOpacity, 0);
	EXPECT_FLOAT_EQ(rect->motionScale, 0.85f);
	RunFrames(5);
	EXPECT_EQ(rect->motionOpacity, 1);
	EXPECT_EQ(rect->motionScale, 1);
	EXPECT_TRUE(window->IsOver());
	window->Play("Close");
	RunFrames(5);
	EXPECT_EQ(rect->motionOpacity, 0);
	// Switching the object off and on starts with Open again, although Close was played last.
	window->Object()->Deactivate();
	window->Object()->Activate();
	RunFrames(5);
	EXPECT_EQ(rect->motionOpacity, 1);

	const Ref<Animator> card = NewWidget({{"ComingIn", {"slideLeft"}}, {"GoingOut", {"slideRight"}}});
	RunFrames(3);
	EXPECT_EQ(card->Find<Rect>()->motionOffset.x, 320); // it waits at the place where it will come from
	card->Play("OnScreen"); // a state without a motion: it stands in its place
	EXPECT_EQ(card->Find<Rect>()->motionOffset.x, 0);
}

TEST_F(MotionTest, AMotionMayMoveOnlyAChild) {
	const Ref<Animator> bar = NewWidget({{"MoveIn", {"foldUp", "foldDown"}}});
	const Ref<SceneObject> list = NewObject("list", bar->Object());
	list->Add<Rect>();
	// The list was made after the bar became active, so the bar is switched off and on to begin
	// again with its child in place.
	bar->Object()->Deactivate();
	bar->Object()->Activate();
	EXPECT_FALSE(list->IsActive());
	bar->SetFlag("MoveIn", true);
	RunFrames(1);
	EXPECT_TRUE(list->IsActive());
	RunFrames(3);
	EXPECT_EQ(list->Find<Rect>()->motionOpacity, 1);
	bar->SetFlag("MoveIn", false);
	// Folded up means inactive, but only at the end of the motion: after 0.1 seconds the list must
	// still be active so that its folding can be seen, after 0.4 it is switched off.
	RunFrames(1);
	EXPECT_TRUE(list->IsActive());
	RunFrames(3);
	EXPECT_FALSE(list->IsActive());
	// The motion works on the child, so the bar's own opacity stays untouched.
	EXPECT_EQ(bar->Find<Rect>()->motionOpacity, 1);
}

TEST_F(MotionTest, LoopsGoOn) {
	const Ref<Animator> button = NewWidget({{"always", {"pulse"}}}), wheel = NewWidget({{"always", {"turn"}}});
	// The start values lie outside the range of the pulse, from 1 to 1.1, so the first frame
	// replaces both.
	float largest = 0, smallest = 2;
	for (int i = 0; i < 100; i++) {
		RunFrames(1, 0.05);
		largest = std::max(largest, button->Find<Rect>()->motionScale);
		smallest = std::min(smallest, button->Find<Rect>()->motionScale);
	}
	EXPECT_NEAR(largest, 1.1f, 0.005f);
	EXPECT_NEAR(smallest, 1, 0.005f);
	EXPECT_LE(wheel->Find<Rect>()->motionTurn, 0);
}
