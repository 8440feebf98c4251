#pragma once
#include "engine/core/Record.h"

// Addresses and keys of services outside the game, from content/Configuration.json. A Configuration.json in
// the data folder replaces single values, for developers and tests.
struct Configuration {
	std::vector<std::string> FIELD(probeAddresses); // the internet is there if one of them answers
	std::string FIELD(languageTable);       // an address, or a file among the game's content
	std::string FIELD(communityAddress);
	std::string FIELD(privacyAddress);
	std::string FIELD(storeAddress);        // the game's own page
	std::string FIELD(promotedGameAddress); // the page of the other game in the menu
	std::string FIELD(remoteConfiguration) = "RemoteConfiguration.json"; // an address, or a file of the data folder
	std::string FIELD(adNetwork) = "card";  // "card": a card that stands in for each ad; "none"; "scripted": for tests
	bool FIELD(interruptingAds) = false; // true: cards also come in place of ads that the player didn't ask for
	std::string FIELD(purchaseService) = "none"; // or "scripted", for tests
	std::string FIELD(appPageAddress); // an app's page in the platform's store, without the app's id at the end
	std::string FIELD(primaryAdKey);
	std::string FIELD(secondaryAdKey);
	bool FIELD(developerTools) = false; // true: the keys of the developer tools work
	std::string FIELD(firstLesson); // for developers: the area of the tutorial at which a new game begins; "None": after the tutorial
};

const Configuration& GameConfiguration();
