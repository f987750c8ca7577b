#pragma once

#include "interchange/svg/SvgElement.h"
#include "platform/PaintRecorder.h"

// A text element that takes in one line after the other.
class SvgWords {
public:
  explicit SvgWords(const PaintedWords& first);

  // False for a line that is turned another way.
  bool Add(const PaintedWords& line);
  SvgElement Element() const { return m_element; }
  bool IsEmpty() const { return m_element.children.empty(); }

private:
  // How lines are turned, without where they stand and how large they are.
  QTransform m_turn;
  SvgElement m_element;
};
