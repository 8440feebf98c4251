#pragma once

// The kinds of things placed on the farm. ContainerRegistry numbers each kind separately.
enum class FarmContainerType {
	None = -1,
	StorageRack,
	EggCrate,
	Incubator,
	FeedContainer,
	WaterTank,
	Coop,
	ItemDelieveryRack,
	Food,
	SellMachine,
	CustomerRack,
	CowMilkBottle,
	GoatMilkBottle,
};
