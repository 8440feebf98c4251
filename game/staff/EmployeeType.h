#pragma once

// What a worker is hired for; saved as its number.
enum class EmployeeType {
	DairyCowCaretaker, ChickenWorker, DuckWorker, TurkishWorker, OstrichWorker, Cashier, DairyGoatCaretaker,
	SecurityGuard, StoreRestocker, Cleaner, Gunsmith
};
