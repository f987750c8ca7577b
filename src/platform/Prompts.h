#pragma once

#include <utility>

// Words that ask for something to be typed show only in the window, not on paper or in pictures. The window's
// painter says so for the thread that it paints on.
class ShownPrompts {
public:
  ShownPrompts() : m_before(std::exchange(s_areShown, true)) {}
  ~ShownPrompts() { s_areShown = m_before; }
  ShownPrompts(const ShownPrompts&) = delete;
  ShownPrompts& operator=(const ShownPrompts&) = delete;

  static bool AreShown() { return s_areShown; }

private:
  bool m_before;
  static inline thread_local bool s_areShown = false;
};
