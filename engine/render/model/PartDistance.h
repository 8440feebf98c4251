#pragma once
#include "engine/render/model/ModelText.h"

// Returns how far a point of the model lies outside a shape, in metres. Less than 0: inside. For thin balls the result can be too small.
float DistanceTo(const ModelPart& part, glm::vec3 point);
