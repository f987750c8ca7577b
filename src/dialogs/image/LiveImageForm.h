#pragma once

#include "controls/FormDialog.h"
#include "document/EditStep.h"
#include "document/editing/ImageEditing.h"
#include "view/Workspace.h"

// Changes the selected images that can take it while a dialog is open. What was shown last stays once it is
// kept, as one step to undo; nothing is left of it otherwise.
class LiveImageEdit {
public:
  explicit LiveImageEdit(Workspace& workspace, const ObjectTest& canTake = HasPixels);

  size_t Count() const { return m_images.size(); }
  // As it was before.
  const CImageObject& Image(size_t index) const { return static_cast<const CImageObject&>(*m_images[index]); }
  // The one whose values the dialog shows.
  size_t Shown() const { return m_shown; }
  QRect PlaceOnScreen() const { return m_onScreen; }

  void Show(const std::function<void(CImageObject& image, size_t index)>& change);
  bool Keep() { return m_step.Commit(); }

private:
  const std::vector<ObjectPtr> m_images;
  size_t m_shown = 0;
  QRect m_onScreen;
  EditStep m_step;
};

// A modal dialog for what images can have. They show at once what OK gives, and follow every change. Each
// keeps its own values but for what the user changed; those that lack the effect are offered what the dialog
// shows.
template <class Values>
struct LiveImageForm {
  QString title;
  std::vector<Field<Values>> fields;
  ObjectTest canTake = HasPixels;
  // Of a new effect.
  Values start{};
  // Puts in what the image has of it already, and answers false where it lacks the effect. Null for effects
  // that are new each time.
  std::function<bool(const CImageObject& image, Values& values)> load = {};
  std::function<void(CImageObject& image, const Values& values)> take;
  // What else changes with the field of that number.
  std::function<void(int id, Values& values)> follow = {};
};

template <class Values>
bool EditImagesLive(Workspace& workspace, const LiveImageForm<Values>& form) {
  LiveImageEdit edit(workspace, form.canTake);
  const auto load = [&](size_t index, Values& values) {
    return form.load && form.load(edit.Image(index), values);
  };
  Values offered = form.start;
  load(edit.Shown(), offered);
  std::vector<Values> each(edit.Count(), offered);
  std::vector<bool> hasEffect;
  for (size_t i = 0; i < each.size(); ++i) hasEffect.push_back(load(i, each[i]));
  bool isTouched = false;
  const auto show = [&](const std::vector<Values>& now) {
    edit.Show([&](CImageObject& image, size_t index) {
      if (isTouched || !hasEffect[index]) form.take(image, now[index]);
    });
  };
  const auto preview = [&](const std::vector<Values>& now) {
    isTouched = true;
    show(now);
  };
  show(each);
  if (!EditEachInDialog<Values>(workspace.Window(), form.title, form.fields, each, edit.Shown(),
                                {preview, form.follow, edit.PlaceOnScreen(), true}))
    return false;
  show(each);
  return edit.Keep();
}
