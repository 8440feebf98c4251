#pragma once
#include "engine/render/model/PartMesh.h"

// Adds parts to the mesh as one skin: they melt together, such as the balls that form an animal. Blend, cell and bumps of the first part
// count for all.
void AddSkin(ModelMesh& mesh, const std::vector<const ModelPart*>& parts, Detail detail);

// Paints a spot with a sharp rim on a skin: it cuts the triangles along the patch's shape and gives the inside the patch's colour.
void CutPatch(ModelMesh& mesh, const ModelPart& patch);
