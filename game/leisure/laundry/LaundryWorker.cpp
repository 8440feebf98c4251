#include "game/leisure/laundry/LaundryWorker.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/leisure/laundry/LaundaryBucket.h"

REGISTER(LaundryWorker)

Routine LaundryWorker::Fetch() {
	enum { onCounter, inMachine, onFloor }; // values of "place" in the worker's animator: where the basket stands
	anim->Set("place", currentBucketRef->IsInMachine() ? inMachine : currentBucketRef->Holder() ? onCounter : onFloor);
	Await(Take(currentBucketRef->Object(), currentBucketRef->PickPoint()));
}
