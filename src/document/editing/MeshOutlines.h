#pragma once

#include <QString>

#include "objects/mesh/MeshOutline.h"
#include "platform/VectorPath.h"

// The one closed line around what a path fills, clockwise, as a mesh needs it.
struct OutlineForMesh {
  MeshOutline outline;
  QString refusal;  // why there is none, for the user
};
OutlineForMesh FindOutlineForMesh(const VectorPath& path);
QString TooManyPointsForMesh();
