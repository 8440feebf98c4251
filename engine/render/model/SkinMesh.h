#pragma once
#include "engine/render/model/PartMesh.h"

// Parts that melt together become one skin: balls stuck together turn into an animal. The first part's
// blend, cell and bumps count for all.
void AddSkin(ModelMesh& mesh, const std::vector<const ModelPart*>& parts, Detail detail);

// A crisp spot on a skin: its triangles are cut along the shape, and the inside gets the patch's colour.
void CutPatch(ModelMesh& mesh, const ModelPart& patch);
