#pragma once

// The farm's departments, in the order in which content lists them.
enum FarmDepartment { CowWorkers, ChickenWorkers, DuckWorkers, TurkeyWorkers, OstrichWorkers, Cashiers, GoatWorkers, SecurityGuards };
