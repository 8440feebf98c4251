/*
 * Checks how the watch on the internet connection picks its answer and when it covers the screen.
 * The fixture uses a temporary data folder, where Probe writes the addresses to ask, and starts
 * the requests before it creates the watch. Check then runs one round of requests to its end,
 * against the test's own server.
 */
#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/data/Device.h"
#include "engine/data/Files.h"
#include "game/shell/InternetConnectivity.h"
#include "tests/Server.h"
#include "tests/WorldTest.h"

#include <chrono>
#include <filesystem>

class ConnectivityTest : public WorldTest {
protected:
	const std::string folder = std::filesystem::temp_directory_path() / Format("connectivity-{0}", getpid());
	Server server;
	Ref<InternetConnectivity> watch;

	ConnectivityTest() {
		SetDataFolder(folder);
		StartRequests(world);
		watch = NewObject("Watch")->Add<InternetConnectivity>();
		watch->canvas = NewObject("Offline");
		watch->canvas->Deactivate();
	}
	~ConnectivityTest() override {
		EndRequests();
		std::filesystem::remove_all(folder);
	}

	void Probe(const std::string& addresses) { WriteFile(folder + "/Configuration.json", "{\"probeAddresses\": [" + addresses + "]}"); }
	std::string Address(const char* path) const { return "\"" + server.address + path + "\""; }

	// Waits up to 20000 x 2 ms, about 40 seconds of real time. The frames have length 0, so that
	// waiting for the server uses up no game time.
	void Check() {
		const Routine check = watch->CheckInternet();
		for (int i = 0; i < 20000 && check.IsRunning(); i++) {
			std::this_thread::sleep_for(std::chrono::milliseconds(2));
			world.Frame(0);
		}
		ASSERT_FALSE(check.IsRunning());
	}
};

TEST_F(ConnectivityTest, TheFirstAnswerCounts) {
	Probe(Address("/missing") + "," + Address("/ok") + "," + Address("/ok"));
	int changes = 0;
	InternetConnectivity::OnInternetStatusChanged.Subscribe({watch, [&changes](bool) { changes++; }});
	Check();
	Check();
	const bool hasNetwork = HasNetworkInterface(); // without a network, no request is sent
	EXPECT_EQ(watch->isInternetAvailable, hasNetwork);
	// Each check asks /missing, then /ok, and leaves out the third address: 2 checks x 2 requests
	// make 4.
	EXPECT_EQ(server.requests, hasNetwork ? 4 : 0);
	EXPECT_EQ(changes, hasNetwork ? 1 : 0);
}

TEST_F(ConnectivityTest, CoversTheScreenAfterAWhileOffline) {
	Probe(Address("/missing"));
	Check();
	EXPECT_FALSE(watch->isInternetAvailable);
	// 40 frames are too few for the cover, and 55 are enough.
	RunFrames(40);
	EXPECT_FALSE(watch->canvas->IsActive());
	RunFrames(15);
	EXPECT_TRUE(watch->canvas->IsActive());

	watch->UpdateConnectivityCheckStatus(0);
	EXPECT_FALSE(watch->canvas->IsActive());
	Check();
	RunFrames(60);
	EXPECT_FALSE(watch->canvas->IsActive()); // the check is switched off
	watch->UpdateConnectivityCheckStatus(1);
	EXPECT_TRUE(watch->canvas->IsActive());
	watch->isInternetAvailable = true;
	watch->HandleConnectivityUI();
	EXPECT_FALSE(watch->canvas->IsActive());
}
