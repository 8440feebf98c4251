#pragma once

// What may come up by itself now, without disturbing what the player does. Toasts only wait while UIController::IsReading().

bool MayShowOffer(); // for money or ads: the player holds nothing, and neither rides, serves nor uses the computer
bool MayShowHint();  // as an offer, but also no thieves are about, nothing else is offered, and no window came up in the last minute
bool MayShowAd();    // the player doesn't learn or read, works with no tool, and thieves neither are about nor have just left with money
