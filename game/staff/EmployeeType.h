#pragma once

// Names the types of workers, such as cashiers. Saves hold the number.
enum class EmployeeType {
	DairyCowCaretaker, ChickenWorker, DuckWorker, TurkishWorker, OstrichWorker, Cashier, DairyGoatCaretaker,
	SecurityGuard, StoreRestocker, Cleaner, Gunsmith
};
