#pragma once

// These return whether an offer, a hint or an ad may appear by itself now, without disturbing the player. Toasts ask UIController::IsReading().

bool MayShowOffer();    // for what the player looks at: he holds nothing, neither rides nor is at work, and sees no unasked offer
bool MayOfferUnasked(); // for all other offers for money or ads: MayShowOffer() is true, and neither an offer in the world nor a window is shown
bool MayShowHint();     // MayOfferUnasked() and OpenWindow::IsQuiet() are true, and no thieves are there
bool MayShowAd();       // the player doesn't learn or read, works with no tool, and thieves neither are about nor have just left with money

bool IsAtWork(); // returns whether the player orders, serves, cooks or shoots, so that the controls for walking are hidden or covered
