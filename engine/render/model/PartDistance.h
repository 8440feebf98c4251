#pragma once
#include "engine/render/model/ModelText.h"

// How far a point of the model lies outside a shape; less than zero: inside. Melting shapes, cutting
// patches, leaving out what nobody sees and the shade in corners all rest on it.
float DistanceTo(const ModelPart& part, glm::vec3 point);
