#pragma once
#include "engine/core/Behaviour.h"

// A request to a server. Routines can wait for it:
//
//     const Shared<HttpRequest> request = HttpGet(address, 5);
//     Await(Until([request] { return request->isOver; }));
//
// A request is cancelled when no Shared refers to it any more.
struct HttpRequest : Record {
	bool isOver = false;
	bool hasAnswer = false; // false: no connection, no whole answer in time, or cancelled
	int status = 0;
	std::string body;  // of a GET
	std::string error;
	void Cancel();
	~HttpRequest() override;
	unsigned long long id = 0;
};

// Send a request to an http or https address, and follow redirections. An answer of more than `mostBytes` counts as none.
Shared<HttpRequest> HttpGet(const std::string& address, double timeoutSeconds, std::size_t mostBytes = 16 << 20);
Shared<HttpRequest> HttpHead(const std::string& address, double timeoutSeconds);
