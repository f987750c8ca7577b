#pragma once

#include <limits>

#include <QString>

// Names one text of an object. What the numbers mean is the affair of its kind; most have only {}.
struct TextId {
  int part = 0;
  int row = 0;
  int column = 0;

  bool operator==(const TextId&) const = default;
};

// A text that the user wrote on an object.
struct ObjectText {
  TextId id = {};
  // Lines end in CR LF.
  QString words = {};
  // What files hold, where they don't take every length. A line break counts two.
  int longest = std::numeric_limits<int>::max();
  // Without a word the object could never be found again.
  bool mayBeEmpty = true;
};
