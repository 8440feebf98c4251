#pragma once
#include "game/shell/save/PlayServicesManager.h"
#include "game/shell/save/SerializationManager.h"

// A manager's record in the saved game, or a new one when there is none. Older games kept each in a file of its own, under
// the same name.
template<class T>
Shared<T> ReadSaved(const std::string& key) {
	Shared<T> record = PlayServicesManager::instance->FetchData<T>(key);
	if (!record && SerializationManager::IsInFolder(key))
		record = SerializationManager::LoadFile<T>(key);
	return record ? record : New<T>();
}

void WriteWithEverySave(const std::string& key, Shared<Record> record, Ref<Behaviour> owner, Action<> gather);

// The same, and from now on every save writes it:
//
//     eggsSaveableData = Saved<EggsSaveableData>("_EggsData", this);
//
// Call it once, at the start: a save drops what nobody has asked for. An owner that has to fill the record first says how with
// the last argument.
template<class T>
Shared<T> Saved(const std::string& key, Ref<Behaviour> owner, Action<> gather = none) {
	const Shared<T> record = ReadSaved<T>(key);
	WriteWithEverySave(key, record, owner, gather);
	return record;
}
