#pragma once

// These return whether an offer, a hint or an ad may appear by itself now, without disturbing the player. Toasts ask UIController::IsReading().

bool MayShowOffer(); // an offer for money or ads: the player holds nothing, and neither rides, serves nor uses the computer
bool MayShowHint();  // as MayShowOffer(), but also no thieves are about, nothing else is offered, and no window came up in the last minute
bool MayShowAd();    // the player doesn't learn or read, works with no tool, and thieves neither are about nor have just left with money
