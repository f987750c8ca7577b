#pragma once

#include "platform/ShadeTriangles.h"

// Takes the creases out of a mesh. Colours run smoothly along its lines, but where these bend on their way
// from one patch to the next, as at the tip of a leaf, the eye would see a ray. There the colours near the
// line are led over it in one direction.
class PatchCreases {
public:
  PatchCreases(const PatchMesh& mesh, const PatchColours& colours) : m_mesh(mesh), m_colours(colours) {}

  // The points of a patch, row by row, lie at these places across and down.
  void Smooth(int row, int column, const std::vector<double>& across, const std::vector<double>& down,
              std::vector<ShadedPoint>& points) const;

private:
  // A side of a patch beyond which there is another one. Places on it are counted like the patch's own.
  struct Border {
    int row, column;  // of the patch
    bool isUpright;   // left or right rather than above or below
    bool isFar;       // right or below
    Vector PlaceAt(double along, double inside) const;
    Border FromBeyond() const;
  };
  bool HasBorder(const Border& border) const;
  // How much of the change is made at a place: none at a node that other patches share.
  double Weight(const Border& border, double along) const;
  // What the colour's slope into the patch lacks.
  Shade MissingSlope(const Border& border, double along) const;
  Vector PointAt(const Border& border, double along, double inside) const;
  Shade ShadeAt(const Border& border, double along, double inside) const;

  const PatchMesh& m_mesh;
  const PatchColours& m_colours;
};
