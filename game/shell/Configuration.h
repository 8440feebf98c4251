#pragma once
#include "engine/core/Record.h"

// Addresses and keys of services outside the game, from content/Configuration.json. What stands in a
// Configuration.json of the data folder counts more: for developers and tests.
struct Configuration {
	std::vector<std::string> FIELD(probeAddresses); // asked whether the network is there
	std::string FIELD(languageTable);       // an address, or a file among the game's content
	std::string FIELD(communityAddress);
	std::string FIELD(privacyAddress);
	std::string FIELD(storeAddress);        // the game's own page
	std::string FIELD(promotedGameAddress); // the page of the other game in the menu
	std::string FIELD(remoteConfiguration) = "RemoteConfiguration.json"; // a file of the data folder
	std::string FIELD(adNetwork) = "card";  // "card": a card that stands in for each ad; "none"; "scripted": tests answer
	bool FIELD(interruptingAds) = false; // cards also stand in for ads that nobody asked for, as on a phone
	std::string FIELD(purchaseService) = "none"; // "scripted": tests pay
	std::string FIELD(appPageAddress); // of the platform's store; what follows is the app
	std::string FIELD(primaryAdKey);
	std::string FIELD(secondaryAdKey);
	bool FIELD(developerTools) = false; // their keys work
	std::string FIELD(firstLesson); // for developers: "None" begins a new game behind the tutorial. Scenarios also name the area to begin with
};

const Configuration& GameConfiguration();
