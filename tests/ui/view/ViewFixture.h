/*
 * Drives a real window from tests in page coordinates. Mouse helpers map page points to widget
 * points and send them to the viewport, while shapes are added directly to the page through an
 * edit step, and results are read back as rectangles or pixels.
 */
#pragma once

#include <gtest/gtest.h>

#include <QTest>

#include "app/MainFrame.h"
#include "document/EditStep.h"

// The real window with an empty page, at a size where the whole page shows.
class ViewTest : public testing::Test {
protected:
  ViewTest() {
    frame.resize(1400, 1000);
    frame.show();
  }

  CKaliqView& View() { return frame.View(); }
  Page& ActivePage() { return frame.ActivePage(); }

  ObjectId AddShape(const Rect& rect, ColorRef color = 0x0000FF) {
    EditStep step(ActivePage());
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, rect);
    shape->m_fillOn = true;
    shape->m_fillColor = color;
    // The pointer is moved away here, so the id comes from what Add returns.
    const ObjectId id = step.Add(std::move(shape)).m_id;
    step.Commit();
    return id;
  }

  QPoint At(PointF page) { return View().ToDevice(page).toPoint(); }
  // In pictures of the view, which have more pixels on scaled screens.
  QPoint PixelAt(PointF page) { return (View().ToDevice(page) * View().devicePixelRatioF()).toPoint(); }
  void Press(PointF at, Qt::KeyboardModifiers keys = {}) {
    QTest::mousePress(View().viewport(), Qt::LeftButton, keys, At(at));
  }
  void MoveTo(PointF at) { QTest::mouseMove(View().viewport(), At(at)); }
  void Release(PointF at, Qt::KeyboardModifiers keys = {}) {
    QTest::mouseRelease(View().viewport(), Qt::LeftButton, keys, At(at));
  }
  void Click(PointF at, Qt::KeyboardModifiers keys = {}) {
    Press(at, keys);
    Release(at, keys);
  }
  // Passes through a halfway point, so the view gets two moves between press and release.
  void Drag(PointF from, PointF to) {
    Press(from);
    MoveTo(Between(from, to, 0.5f));
    MoveTo(to);
    Release(to);
  }
  // The id must be on the active page, since the result of Find is dereferenced unchecked.
  Rect RectOf(const ObjectId& id) { return ActivePage().Find(id)->m_rect; }
  QColor ColorAt(PointF at) {
    // Wait first, so the grab shows the finished picture. At a pixel ratio of 2, view point (100,
    // 50) is read at pixel (200, 100).
    View().WaitForPicture();
    return View().viewport()->grab().toImage().pixelColor(PixelAt(at));
  }

  CMainFrame frame;
};
