#pragma once

#include <QByteArray>

#include "document/ObjectRecords.h"

// An object of a kind whose class does not exist yet. It keeps the bytes that the native file holds, draws
// nothing, and follows deletion, layers, undo and saving.
class StoredObject final : public CDiagramObject {
public:
  explicit StoredObject(ObjectKind kind) : CDiagramObject(kind) {}

  QByteArray m_record;
  QByteArray m_arrays;

  std::unique_ptr<CDiagramObject> Clone() const override {
    return std::unique_ptr<CDiagramObject>(new StoredObject(*this));
  }
  void Render(Canvas&, const ObjectLookup&) const override {}
  void AddShapePath(VectorPath&, const RectF&) const override {}
  bool HitTest(PointF) const override { return false; }

private:
  StoredObject(const StoredObject&) = default;
};

// One for each such kind.
std::span<const ObjectRecord> StoredObjectRecords();
