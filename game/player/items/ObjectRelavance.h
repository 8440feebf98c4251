#pragma once

// The kind of area that an item belongs to.
enum class ObjectRelavance { StorageRoom, Pen, Counter, CustomerMarket };
