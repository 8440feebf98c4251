#include "game/motel/store/StoreArrivals.h"

#include "engine/core/Register.h"
#include "game/business/CounterQueue.h"
#include "game/business/EarningBoost.h"
#include "game/motel/store/SuperStoreManager.h"

REGISTER(StoreArrivals)

static constexpr float untilPlace = 1, untilGoods = 5; // seconds

bool StoreArrivals::TrySpawnCustomer() {
	const Ref<CounterQueue> queue = FindQueue(queues);
	retryDelay = queue ? untilGoods : untilPlace;
	return queue && SuperStoreManager::instance->CanAnybodyCome() && SpawnCustomer(queue);
}
