#pragma once

// These return whether an offer, a hint or an ad may appear by itself now, without disturbing the player. Toasts ask UIController::IsReading().

bool MayShowOffer();    // for what the player looks at: he holds nothing, neither rides, serves nor uses the computer, and sees no unasked offer
bool MayOfferUnasked(); // for all other offers for money or ads: MayShowOffer() is true, and no offer in the world is shown
bool MayShowHint();     // MayOfferUnasked() and OpenWindow::IsQuiet() are true, the player walks about, and no thieves are there
bool MayShowAd();       // the player doesn't learn or read, works with no tool, and thieves neither are about nor have just left with money
