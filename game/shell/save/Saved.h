#pragma once
#include "game/shell/save/PlayServicesManager.h"
#include "game/shell/save/SerializationManager.h"

#include <functional>

void WriteWithEverySave(const std::string& key, Shared<Record> record, Ref<Behaviour> owner, Action<> gather);

// Returns a manager's record from the saved game, or a new one if there is none. From now on every save writes it:
//
//     eggsSaveableData = Saved<EggsSaveableData>("_EggsData", this);
//
// Call it once, before restoring anything from the record. `gather` runs before each save, to fill the record. Older games
// had a file of this name for each record, which is read, too.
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

// Returns whether `restore` worked. If not, removes the objects that it has added to the scene or below its owner.
bool TryToRestore(Ref<Behaviour> owner, const std::function<bool()>& restore);

// Restores the entries of a saved list, a few in each frame:
//
//     Await(RestoreEach(saveData->savedItems, {this, &ItemsSavingManager::SpawnItem}, 2));
//
// An entry that fails, such as a thing that this version of the game doesn't know, doesn't stop the others. It stays in the
// saved list, so that another version can restore it. `keep` gets such entries, for managers that write a new list with every save.
template<class Entry>
Routine RestoreEach(std::vector<Entry> entries, Action<std::type_identity_t<Entry>> restore, int inOneFrame = 10, Action<std::type_identity_t<Entry>> keep = none) {
	for (std::size_t i = 0; i < entries.size(); i++) {
		if (!TryToRestore(restore.Owner(), [&] { return restore(entries[i]); }))
			keep(entries[i]);
		if (int(i) % inOneFrame == inOneFrame - 1)
			Await(NextFrame());
	}
}
