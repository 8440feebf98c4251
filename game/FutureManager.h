#pragma once
#include "engine/core/Behaviour.h"

// A manager of a business that isn't built yet: what the rest of the game already asks of it. None is in a
// scene, so IfThere(FarmManager::instance)->... passes over the call. The business brings the real class.
template<class T>
class FutureManager : public Behaviour {
public:
	static inline Ref<T> instance;
};
