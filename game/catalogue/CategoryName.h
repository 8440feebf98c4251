#pragma once

// The store's main categories. Records and analytics hold the number, tutorial ids the name.
enum class CategoryName { Animal, Food, Furniture, Packaging, Machine };
