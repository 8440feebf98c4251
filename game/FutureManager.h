#pragma once
#include "engine/core/Behaviour.h"

// The stand-in for a manager that is still to come: what the rest of the game already asks of it. None is in a
// scene, so IfThere(FarmManager::instance)->... passes over the call. The real class replaces it in its own file.
template<class T>
class FutureManager : public Behaviour {
public:
	static inline Ref<T> instance;
};
