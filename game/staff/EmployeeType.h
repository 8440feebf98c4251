#pragma once

// Names the trades for which a worker is hired. Saves hold the number.
enum class EmployeeType {
	DairyCowCaretaker, ChickenWorker, DuckWorker, TurkishWorker, OstrichWorker, Cashier, DairyGoatCaretaker,
	SecurityGuard, StoreRestocker, Cleaner, Gunsmith
};
