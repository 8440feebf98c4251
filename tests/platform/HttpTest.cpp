/*
 * Checks web requests against a small local server. Starting a request returns at once, and the
 * tests then run frames until it is over. A request that is over either has an answer, which
 * includes a 404, or has an error text and an empty body. Cancelling a request or ending all of
 * them finishes it without another frame.
 */
#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/net/Http.h"
#include "tests/Server.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

class HttpTest : public testing::Test {
protected:
	HttpTest() { StartRequests(world); }
	~HttpTest() override { EndRequests(); }
	// Gives up after 12000 rounds of 5 ms, about a minute. The assertion leaves just this method,
	// so the calling test goes on after a failure.
	void Wait(const Shared<HttpRequest>& request) {
		for (int i = 0; i < 12000 && !request->isOver; i++) {
			std::this_thread::sleep_for(std::chrono::milliseconds(5));
			world.Frame(0.005);
		}
		ASSERT_TRUE(request->isOver);
	}
	Server server;
	World world;
};

TEST_F(HttpTest, Answers) {
	// All three are started before the first wait, so they are under way together.
	const Shared<HttpRequest> get = HttpGet(server.address + "/a", 60), head = HttpHead(server.address + "/b", 60), missing = HttpGet(server.address + "/missing", 60);
	EXPECT_FALSE(get->isOver);
	Wait(get);
	Wait(head);
	Wait(missing);
	EXPECT_TRUE(get->hasAnswer);
	EXPECT_EQ(get->status, 200);
	EXPECT_EQ(get->body, "GET /a HTTP/1.1");
	EXPECT_TRUE(head->hasAnswer);
	EXPECT_EQ(head->body, "");
	EXPECT_TRUE(missing->hasAnswer);
	EXPECT_EQ(missing->status, 404);
}

TEST_F(HttpTest, FailedRequestsHaveNoAnswer) {
	// The requests start while the list is built, so their time limits run side by side. The third
	// argument of one is a limit of 4 on the size of its answer.
	const std::pair<Shared<HttpRequest>, const char*> cases[] = {
		{HttpGet(server.address + "/slow", 0.1), "no answer in time"},
		{HttpGet("http://127.0.0.1:1/", 5), "nobody there"},
		{HttpGet(server.address + "/long", 5, 4), "too long"},
		{HttpGet(server.address + "/away", 5), "leads to a local file"},
		{HttpGet("file:///etc/hostname", 5), "a local file"},
		{HttpGet("", 5), "no address"},
	};
	for (const auto& [request, name] : cases) {
		Wait(request);
		EXPECT_FALSE(request->hasAnswer) << name;
		EXPECT_EQ(request->body, "") << name;
		EXPECT_NE(request->error, "") << name;
	}
}

TEST_F(HttpTest, CanBeCancelledOrForgotten) {
	Shared<HttpRequest> request = HttpGet(server.address + "/slow", 60);
	Shared<HttpRequest> forgotten = HttpGet(server.address + "/slow", 60), last = HttpGet(server.address + "/slow", 60);
	request->Cancel();
	EXPECT_TRUE(request->isOver && !request->hasAnswer);
	// Drops the test's own hold on a request that is still running.
	forgotten = none;
	// A later request must get through although slow ones are still open.
	Wait(HttpGet(server.address + "/next", 60));
	// Ends the last slow request at once. The destructor calls this again, so a second call must
	// be harmless.
	EndRequests();
	EXPECT_TRUE(last->isOver && !last->hasAnswer);
}
