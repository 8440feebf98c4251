#include "game/player/items/ItemPlace.h"

#include "engine/core/Behaviour.h"

Ref<ItemPlace> ItemPlaceOfNumber(int number) {
	const Ref<ItemPlaces> places = Scene()->FindBelow<ItemPlaces>();
	return places ? places->PlaceOfNumber(number) : none;
}

Ref<ItemPlace> ItemPlaceOfPlayer() {
	const Ref<ItemPlaces> places = Scene()->FindBelow<ItemPlaces>();
	return places ? places->PlaceOfPlayer() : none;
}
