#pragma once

// These return whether an offer, a hint or an ad may appear by itself now, without disturbing the player. Toasts ask UIController::IsReading().

bool MayShowOffer();    // for what the player looks at: he holds nothing, neither rides, serves nor uses the computer, and sees no unasked offer
bool MayOfferUnasked(); // any other offer for money or ads: as MayShowOffer(), but also nothing that the player looks at is offered
bool MayShowHint();     // as MayOfferUnasked(), but also no thieves are about, no window is open, and no unasked one closed in the last minute
bool MayShowAd();       // the player doesn't learn or read, works with no tool, and thieves neither are about nor have just left with money
