/*
 * Checks when ads are shown, what the player is told afterwards and what is reported about
 * earnings, with a scripted network in place of a real one. The AdsTest fixture writes the
 * configuration that selects this network, Start builds the ad managers on one object, and Watch
 * asks for a rewarded ad and collects the answers as text. The scripted outcome is static, so it
 * holds for both networks and stays until a test changes it. BeachWithAds instead plays a whole
 * map, to find out which actions of the player bring an interstitial.
 */
#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "game/business/counter/Till.h"
#include "game/logistics/store/StoreItemUIBase.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/ads/AdMobController.h"
#include "game/shell/ads/AdNetwork.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/ads/MaxAdsManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/remote/FirebaseManager.h"
#include "game/shell/remote/TenjinManager.h"
#include "game/start/Remoteconfig.h"
#include "game/ui/UIController.h"
#include "tests/PlayedGame.h"
#include "tests/WorldTest.h"

#include <filesystem>
#include <unistd.h>

// Tests both ad networks through AdsMediationManager. The tests decide what the network answers.
class AdsTest : public WorldTest {
protected:
	// The process number keeps test processes that run at the same time out of each other's files.
	const std::string folder = std::filesystem::temp_directory_path() / Format("ads-{0}", getpid());
	Ref<AdsMediationManager> ads;
	std::string answer; // what the player would be told
	bool isAtOnce = false; // the answer came in the moment when the ad was closed

	AdsTest() {
		std::filesystem::create_directories(folder);
		SetDataFolder(folder);
		WriteFile(folder + "/Configuration.json", R"({ "adNetwork": "scripted" })");
		// The outcome is static and other tests change it, so each test starts from the same one.
		ScriptedAdNetwork::outcome = ScriptedAdNetwork::Outcome::Rewarded;
		const Ref<SceneObject> shell = NewObject("Shell"); // inactive, since there are no screens here
		shell->Deactivate();
		GameManager::instance = shell->Add<GameManager>();
	}
	~AdsTest() override { std::filesystem::remove_all(folder); }

	// Builds a new set of managers for the given mediation number, then runs a few frames in which
	// the first ad can load. A test that wants another outcome for this first ad has to set it
	// before the call.
	void Start(int mediation) {
		const Ref<SceneObject> object = NewObject("Ads");
		object->Add<MaxAdsManager>();
		object->Add<AdMobController>();
		ads = object->Add<AdsMediationManager>();
		ads->InitializeMediationAds(mediation);
		RunFrames(5);
	}
	// Both callbacks append to the answer instead of replacing it. A second answer to the same
	// request, even one that comes in the five frames afterwards, therefore makes the text longer
	// and fails an exact comparison.
	std::string Watch() {
		answer = "";
		ads->ShowRewardedVideo(
			{ads, [this](const std::string& text) { answer += "reward: " + text; }}, {ads, [this](const std::string& text) { answer += "none: " + text; }});
		// Has to be read before any frame runs, or a delayed answer would look like an immediate
		// one.
		isAtOnce = !answer.empty();
		RunFrames(5);
		return answer;
	}
};

// Each request gets one answer.
TEST_F(AdsTest, OnlyAWatchedAdIsRewarded) {
	using Outcome = ScriptedAdNetwork::Outcome;
	for (const int mediation : {0, 1}) {
		Start(mediation);
		ASSERT_TRUE(ads->IsAdsInitialized());
		EXPECT_TRUE(Watch().starts_with("reward: ")) << mediation << answer;
		EXPECT_TRUE(isAtOnce) << mediation << ": a tap could close the panel that the reward belongs to";
		ScriptedAdNetwork::outcome = Outcome::ClosedEarly;
		EXPECT_EQ(Watch(), "none: Reward Failed!") << mediation;
		// Both networks get the late reward, so the test needn't know which of them the mediation
		// number selects. The outcome is still ClosedEarly, so a reward below could only come from
		// these calls.
		ads->maxAds->OnAdRewarded(); // a late reward doesn't count for the next ad
		ads->admobAds->OnAdRewarded();
		EXPECT_EQ(Watch(), "none: Reward Failed!") << mediation;
		ScriptedAdNetwork::outcome = Outcome::FailsToShow;
		EXPECT_TRUE(Watch().starts_with("none: ")) << mediation << answer;
		ScriptedAdNetwork::outcome = Outcome::Rewarded;
		EXPECT_TRUE(Watch().starts_with("reward: ")) << mediation << answer; // the next ad was loaded by itself
		// The next round builds its own managers. The outcome is Rewarded again by now, as its
		// first checks expect.
		Destroy(ads->Object());
		RunFrames(1);
	}
}

TEST_F(AdsTest, AfterManyRewardsThereIsABreak) {
	Start(0);
	for (int i = 0; i < 25; i++)
		EXPECT_EQ(Watch(), "reward: Reward Received!") << i;
	// The prefix accepts 11:50 to 11:59, because some frames have passed since the break began.
	// The 7200 frames below are enough for the rest of it.
	EXPECT_TRUE(Watch().starts_with("none: You Are On Cooldown Time! \n Rewarded Video Will Be Available In 11:5")) << answer;
	RunFrames(7200);
	EXPECT_EQ(Watch(), "reward: Reward Received!");
}

TEST_F(AdsTest, LoadsAgainLaterWhenThereIsNoAd) {
	// Set before Start, which would otherwise load an ad that could be shown.
	ScriptedAdNetwork::outcome = ScriptedAdNetwork::Outcome::NeverLoads;
	Start(0);
	EXPECT_EQ(Watch(), "none: Ad Not Available!");
	ScriptedAdNetwork::outcome = ScriptedAdNetwork::Outcome::Rewarded;
	RunFrames(20); // the first new try comes after two seconds
	EXPECT_EQ(Watch(), "reward: Reward Received!");
}

TEST_F(AdsTest, InterstitialsComeWithAPauseBetweenThem) {
	Start(0);
	ads->ShowInterstitial(); // too early: nothing is shown
	// With the five frames of Start these are 995, still too few; 20 more make 1015, which is
	// enough. The pause thus ends somewhere between the two, and small changes of timing don't
	// break the test.
	RunFrames(990);
	EXPECT_FALSE(ads->CanShowInterstitial());
	RunFrames(20);
	EXPECT_TRUE(ads->CanShowInterstitial());
	ads->ShowInterstitial();
	EXPECT_FALSE(ads->sessionFirstInterstitial);
	EXPECT_FALSE(ads->CanShowInterstitial());
	ads->OnRemoveAds();
	// Gives the pause time to pass, so that the refusal below is due to the removed ads and not to
	// the timer.
	RunFrames(1010);
	EXPECT_FALSE(ads->CanShowInterstitial());
	EXPECT_EQ(Watch(), "reward: Reward Received!"); // the player can still watch rewarded ads
}

TEST_F(AdsTest, ReportsWhatAdsEarn) {
	Start(0);
	NewObject("Analytics")->Add<FirebaseManager>()->InitializeFirebase();
	const Ref<TenjinManager> attribution = NewObject("Attribution")->Add<TenjinManager>();
	RunFrames(1);
	AdValue value;
	value.unitId = "unit";
	value.networkName = "someone";
	value.revenue = 0.0025;

	// One payment has to reach both receivers. The log is compared as a whole, so a second line
	// would fail too. The attribution counts in millionths: 0.0025 becomes 2500.0.
	ads->maxAds->OnAdPaid(AdFormat::Rewarded, value);
	std::string log;
	ReadFile(folder + "/analytics.log", log);
	EXPECT_EQ(log, "ad_impression ad_platform=AppLovin ad_source=someone ad_unit_name=unit ad_format=Rewarded value=0.0025 currency=USD\n");
	EXPECT_NE(attribution->lastImpression.find(R"("publisher_revenue_micro":2500.0)"), std::string::npos) << attribution->lastImpression;

	// Puts this device on the list of test devices. The last impression is emptied first, so that
	// it stays empty only if neither of the two payments below is passed on.
	attribution->UpdateTestDevices(R"({ "deviceIds": [")" + attribution->deviceId + R"("] })");
	attribution->lastImpression = "";
	ads->admobAds->OnAdPaid(AdFormat::Rewarded, value);
	ads->maxAds->OnAdPaid(AdFormat::Banner, value);
	EXPECT_EQ(attribution->lastImpression, "");
}

TEST_F(AdsTest, RemoteAdIntervalsHaveAMinimum) {
	const Ref<GameManager> game = GameManager::instance;
	// The two timers have different minimums: 0 and -100 become 60 and 30, while 90 is above both
	// and is kept.
	for (const int seconds : {0, -100, 90}) {
		game->UpdateInGameAdsTimer(seconds);
		game->UpdateInterstitialDelayTimer(seconds);
		EXPECT_EQ(game->inGameAdsTimer, std::max(seconds, 60));
		EXPECT_EQ(game->interDalayTime, std::max(seconds, 30));
	}
}

// Values that don't fit are ignored.
TEST_F(AdsTest, RemoteValuesCannotBreakTheGame) {
	GameManager::instance = none;
	// The texts are an object with values of the wrong type and an unknown key, an array, broken
	// JSON and a bare null.
	for (const char* text : {R"({ "mediation": "many", "theifPercentage": [], "unknown": 3 })", "[1, 2]", "{ broken", "null"}) {
		WriteFile(folder + "/RemoteConfiguration.json", text);
		const Ref<SceneObject> object = NewObject("Ads");
		object->Add<MaxAdsManager>();
		object->Add<AdMobController>();
		ads = object->Add<AdsMediationManager>();
		// Nothing here calls InitializeMediationAds, so the checks show that the ads still start,
		// with mediation 0, after an unusable file. The file has to be written before this line.
		object->Add<Remoteconfig>()->InitializeRemoteConfig();
		RunFrames(5);
		EXPECT_EQ(ads->mediationToUse, 0) << text;
		EXPECT_TRUE(ads->IsAdsInitialized()) << text;
		Destroy(object);
		RunFrames(1);
	}
}

// The beach with the same scripted ad network.
class BeachWithAds : World, public PlayedGame {
public:
	// World is the first base, so it is complete when PlayedGame gets the reference to it. The
	// configuration is written before Begin starts the game. The lessons are completed afterwards,
	// in a loop over a copy of the areas, so that changes to the original list can't disturb it.
	BeachWithAds() : PlayedGame(static_cast<World&>(*this), "beach-shop", "maps/beach") {
		WriteFile(DataFolder() + "/Configuration.json", R"({ "adNetwork": "scripted" })");
		EXPECT_TRUE(Begin());
		const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
		for (const AreaTutorials& area : std::vector(lessons->tutorialAreas))
			lessons->SetSubTaskToComplete(area.areadId, "", true);
	}
	// Returns how many ads interrupt the player after `act`, if the last ad was long ago.
	int AdsAfter(const std::function<void()>& act) {
		// Lets the general pause run out first: the timer is set to 1 and the game runs for 2,
		// since the condition never holds. The counter goes down with each interstitial, so 9
		// before and 8 after `act` mean one ad.
		const Ref<AdsMediationManager> ads = AdsMediationManager::instance;
		ads->interAdDelayTimer = 1;
		RunUntil([] { return false; }, 2);
		ads->interstitialSuccessCounter = 9;
		act();
		return 9 - ads->interstitialSuccessCounter;
	}
};

// The ad comes even if the player is still at the computer or behind the till.
TEST(AdMomentsTest, AnAdComesAfterAnOrderAndAfterServing) {
	BeachWithAds game;
	const Ref<UIController> screen = UIController::instance;
	Earn(10000);
	screen->OnInteractWithComputer();
	const Ref<StoreItemUIBase> card = screen->pcClickPanel->FindBelow<StoreItemUIBase>();
	card->OnAddToCartBtnPress();
	EXPECT_EQ(game.AdsAfter([&] { screen->OnPressBuyItems(); }), 1);
	screen->OnInteractWithComputer();
	GameManager::instance->selectedDeliveryMode = 1;
	EXPECT_EQ(game.AdsAfter([&] { card->OnAddToCartBtnPress(); }), 1) << "when the goods come straight into the hand";

	// Empties the hand that the last order filled, before the player goes to the till.
	IfThere(ItemPickandPlace::Held())->ThrowPickedObjects();
	const Ref<SuperStoreManager> store = SuperStoreManager::instance;
	const Ref<Till> till = store->Object()->FindBelow<Till>();
	store->Open(true);
	till->OnInteract();
	// Jumps straight to the payment by card, so no goods have to be scanned.
	const auto serve = [&] {
		till->cashCounterState = CashCounter::CardBilling; // nothing is scanned, so the right sum is 0
		till->OnInteractionWithCardSwipeMachine("OK");
	};
	// Serving has a pause of its own besides the one that AdsAfter lets run out: the first
	// customer brings no ad, the one after a long wait brings one, and the next again none.
	for (const int ads : {0, 1, 0}) {
		if (ads > 0)
			game.RunUntil([] { return false; }, 150);
		ASSERT_TRUE(game.RunUntil([&] { return bool(till->customer); }, 120));
		EXPECT_EQ(game.AdsAfter(serve), ads);
	}
}
