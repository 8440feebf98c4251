// Feeds broken files to everything that reads saves:
//
//     clang++ -std=c++20 -O2 -g -fsanitize=fuzzer,address -I. tests/save/Fuzz.cpp \
//         engine/core/*.cpp game/shell/save/{Binary,Damaged}*.cpp -o build/fuzz
//     mkdir -p build/found && build/fuzz -max_total_time=300 -rss_limit_mb=1000 -timeout=5 build/found tests/save/cases
//
// Keep the files that cause a crash in tests/save/cases: the tests read them again.
#include "game/shell/save/BinaryFormat.h"
#include "game/shell/save/DamagedSave.h"
#include "tests/save/SavedCoop.h"

#include <cstdlib>

// Hens that refer to each other would never be freed.
static void PartFriends(const Shared<SavedCoop>& coop) {
	for (std::size_t i = 0; coop && i < coop->hens.size(); i++)
		for (Shared<SavedHen> hen = coop->hens[i]; hen;)
			hen = std::exchange(hen->friendOf, none);
}

static void ReadTable(const std::string& json) {
	RecordTable table, again;
	table.Read(json);
	const Shared<SavedCoop> coop = table.Get<SavedCoop>("Coop");
	if (!coop)
		return;
	table.Put("Coop", coop);
	again.Read(table.Write());
	if (!again.Get<SavedCoop>("Coop"))
		std::abort(); // what was written must be readable
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, std::size_t size) {
	const std::string bytes(reinterpret_cast<const char*>(data), size);
	try {
		const Shared<SavedCoop> coop = ReadBinary(bytes, ClassOf<SavedCoop>()).As<SavedCoop>();
		const std::string written = coop ? WriteBinary(coop) : "";
		PartFriends(coop);
		if (coop) {
			const Shared<SavedCoop> again = ReadBinary(written, ClassOf<SavedCoop>()).As<SavedCoop>();
			PartFriends(again);
			if (!again)
				std::abort();
		}
	} catch (const std::exception&) {
	}
	try {
		ReadTable(bytes);
	} catch (const std::exception&) {
	}
	if (const std::string rescued = RescueRecords(bytes); !rescued.empty())
		ReadTable(rescued);
	return 0;
}
