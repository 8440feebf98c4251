#pragma once
#include "game/shell/save/PlayServicesManager.h"
#include "game/shell/save/SerializationManager.h"

#include <functional>

void WriteWithEverySave(const std::string& key, Shared<Record> record, Ref<Behaviour> owner, Action<> gather);

// A manager's record in the saved game, or a new one when there is none. From now on every save writes it:
//
//     eggsSaveableData = Saved<EggsSaveableData>("_EggsData", this);
//
// Call it once, before anything of it is brought back. An owner that has to fill the record first says how with the last
// argument. Older games kept each in a file of its own, under the same name.
template<class T>
Shared<T> Saved(const std::string& key, Ref<Behaviour> owner, Action<> gather = none) {
	Shared<T> record = PlayServicesManager::instance->FetchData<T>(key);
	if (!record && SerializationManager::IsInFolder(key))
		record = SerializationManager::LoadFile<T>(key);
	if (!record)
		record = New<T>();
	WriteWithEverySave(key, record, owner, gather);
	return record;
}

// False when it failed: what it left half built in the scene or below its owner is gone again.
bool TryToRestore(Ref<Behaviour> owner, const std::function<bool()>& restore);

// Brings back what a saved list holds, so many entries in a frame:
//
//     Await(RestoreEach(saveData->savedItems, {this, &ItemsSavingManager::SpawnItem}, 2));
//
// One that fails, such as a thing that this version of the game doesn't know, costs no other. It stays in the list, so that
// another version can bring it back. An owner who writes his list anew with every save is given it to keep.
template<class Entry>
Routine RestoreEach(std::vector<Entry> entries, Action<std::type_identity_t<Entry>> restore, int inOneFrame = 10, Action<std::type_identity_t<Entry>> keep = none) {
	for (std::size_t i = 0; i < entries.size(); i++) {
		if (!TryToRestore(restore.Owner(), [&] { return restore(entries[i]); }))
			keep(entries[i]);
		if (int(i) % inOneFrame == inOneFrame - 1)
			Await(NextFrame());
	}
}
