#pragma once

// The farm's departments, as content lists them.
enum FarmDepartment { CowWorkers, ChickenWorkers, DuckWorkers, TurkeyWorkers, OstrichWorkers, Cashiers, GoatWorkers, SecurityGuards };
