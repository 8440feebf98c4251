#pragma once
#include <string>
#include <vector>

struct ModelMesh;
struct ModelText;

// The models of content/models, read at the first question. For the engine's own source files.

const ModelText* FindModelText(const std::string& name); // nullptr when there is none
const ModelMesh& FindModelMesh(const std::string& name); // built once, by the first who asks; empty when there is none
const std::vector<std::string>& ModelNames();
