/*
 * Fills one flat list of insults when the object is created.
 */
#include "game/developer/Badwordsfilter.h"

#include "engine/core/Register.h"

REGISTER(Badwordsfilter)

void Badwordsfilter::OnCreated() {
	// The entries are single words in lower case, so typed text has to be lowered before a
	// comparison, beyond ASCII too. A search for parts of words would hit harmless ones: "mist" is
	// in "chemist". The list itself doesn't tell the languages apart.
	badWords = {
		"idiot", "moron", "stupid", "dumb", "loser", "jerk", "fool", "bastard", "damn", "crap", "scum", "trash",       // English
		"trottel", "depp", "dummkopf", "blödmann", "arsch", "mist", "schwein", "vollidiot", "penner",                   // German
		"imbécile", "crétin", "abruti", "salaud", "merde", "débile", "connard", "bouffon",                              // French
		"tonto", "estúpido", "imbécil", "cabrón", "mierda", "pendejo", "gilipollas", "idiota",                          // Spanish
		"burro", "otário", "babaca", "merda", "cretino", "stronzo", "scemo", "deficiente",                              // Portuguese, Italian
		"aptal", "salak", "gerizekalı", "pislik", "дурак", "идиот", "тупой", "сволочь", "حمار", "غبي", "أحمق", "كلب",   // Turkish, Russian, Arabic
	};
}
