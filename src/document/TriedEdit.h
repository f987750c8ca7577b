#pragma once

#include <chrono>
#include <functional>
#include <optional>

#include "document/EditStep.h"

// An edit that is tried again and again, as while a slider is dragged. Each try starts from the page as it
// was before the first one and shows at once; all together are one step to undo.
//
//   m_tried.Try(page, [&](Page& trial) { ApplyBlurEffect(trial, values); });      // on every move
//   m_tried.Give(page, 0, [&](Page& trial) { ApplyBlurEffect(trial, values); });  // on release
class TriedEdit {
public:
  using Clock = std::chrono::steady_clock;

  // `now` tells the time.
  explicit TriedEdit(std::function<Clock::time_point()> now = Clock::now) : m_now(std::move(now)) {}

  void Try(Page& page, const std::function<void(Page& trial)>& edit);
  // The last try. All that one field is stepped by in one go, as by a held arrow, is one step to undo. Field
  // 0 is for what stands alone: a typed number, a colour, the end of a drag.
  void Give(Page& page, int steppedField, const std::function<void(Page& trial)>& edit);
  // False when nothing was tried or changed.
  bool Commit();
  // As before the first try.
  void GiveUp() { m_step.reset(); }
  bool IsUnderWay() const { return m_step && m_step->IsOpen(); }

private:
  std::function<Clock::time_point()> m_now;
  std::optional<EditStep> m_step;
  std::shared_ptr<const PageState> m_before;
  Selection m_selection;
  // What was given last: by which field, to what, as which edit and when.
  int m_field = 0;
  Selection m_receivers;
  int m_edit = 0;
  Clock::time_point m_given;
};
