/*
 * Listens on a free loopback port and serves one connection after another on its own thread. The
 * constructor fills in address before that thread starts, and Serve counts each accepted
 * connection and chooses the answer by searching the request's text. The destructor ends the loop
 * and joins the thread before it closes the sockets.
 */
#pragma once
#include <algorithm>
#include <arpa/inet.h>
#include <atomic>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

// A web server for tests. It never answers /slow, redirects /away to a local file, finds no /missing, and answers
// other requests with their own first line.
class Server {
public:
	Server() {
		listener = socket(AF_INET, SOCK_STREAM, 0);
		sockaddr_in place{};
		place.sin_family = AF_INET;
		place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
		socklen_t size = sizeof place;
		// The port is still 0 here, which lets the system choose one; getsockname reads it back.
		bind(listener, reinterpret_cast<sockaddr*>(&place), size);
		listen(listener, 8);
		getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
		address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port));
		thread = std::thread([this] { Serve(); });
	}
	~Server() {
		// Wakes the blocked accept with an error, so that Serve returns and join can finish.
		shutdown(listener, SHUT_RDWR);
		thread.join();
		close(listener);
		for (const int caller : kept)
			close(caller);
	}
	std::string address;
	std::atomic<int> requests = 0;

private:
	void Serve() {
		for (int caller; (caller = accept(listener, nullptr, nullptr)) >= 0;) {
			requests++;
			char request[4096];
			const ssize_t size = read(caller, request, sizeof request);
			const std::string line = std::string(request, std::size_t(std::max<ssize_t>(size, 0)));
			if (line.find("/slow") != line.npos) {
				// Stays open without an answer until the destructor closes it, so the caller keeps
				// waiting.
				kept.push_back(caller);
				continue;
			}
			const std::string body = line.substr(0, line.find('\r'));
			const std::string head = line.find("/away") != line.npos ? "302 Found\r\nLocation: file:///etc/hostname" : line.find("/missing") != line.npos ? "404 Not Found" : "200 OK";
			const std::string answer = "HTTP/1.1 " + head + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + (line.starts_with("HEAD") ? "" : body);
			if (write(caller, answer.data(), answer.size()) < 0)
				perror("answer");
			close(caller);
		}
	}
	int listener;
	std::vector<int> kept;
	std::thread thread;
};
