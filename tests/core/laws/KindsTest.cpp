/*
 * Sets one object of every sample kind on a fresh page and tries on it what people do with words
 * and letters. ForEachKind() builds the page and hands both to a check. The first test edits
 * clones, so the page stays as it was, and compares their stored form with the object's. The
 * second runs the commands on the page itself and looks whether its state was replaced.
 */
#include "SameDocument.h"
#include "document/EditStep.h"
#include "document/editing/TextEditing.h"
#include "objects/text/CaretPlaces.h"
#include "samples/Subjects.h"

// What a new kind of object can forget without anybody seeing it at once.

namespace {

// The object lies on the page and is selected.
void ForEachKind(const std::function<void(Page& page, const CDiagramObject& object)>& check) {
  for (const Sample& sample : Samples()) {
    SCOPED_TRACE(sample.name);
    Page page;
    {
      // The step ends with this block, so the check begins on a page with no step open.
      EditStep step(page);
      CDiagramObject& object = step.Add(sample.make({100, 100, 300, 220}));
      // Some have no text at first.
      object.ReplaceWords({}, 0, 0, QStringLiteral("Word"));
      step.Select(object.m_id);
      step.Commit();
    }
    check(page, *page.State().Objects().front());
  }
}

}  // namespace

TEST(Kinds, KeepWhatIsWrittenOnThem) {
  const QString words = QStringLiteral("Others");
  ForEachKind([&](Page&, const CDiagramObject& before) {
    for (const ObjectText& text : before.Texts()) {
      // Each text gets a clone of its own, so a change to one can't pass for a change to the next.
      const std::unique_ptr<CDiagramObject> after = before.Clone();
      EXPECT_TRUE(after->ReplaceWords(text.id, 0, text.words.size(), words));
      ASSERT_EQ(after->FindText(text.id).value_or(ObjectText()).words, words) << "SetWords() is missing";
      EXPECT_FALSE(IsStoredAlike(before, *after)) << "the record has no row for the words";
    }
    const std::optional<TextId> clicked = before.TextAt(ToFloat(before.GetBoundRect()).Centre());
    // A kind with no text at its centre passes; otherwise the first character, from 0 to 1, must
    // cover some area.
    EXPECT_TRUE(!clicked || !CaretPlaces(before.PlaceText(*clicked)).AreaOf(0, 1).IsEmpty())
        << "PlaceText() doesn't tell which characters its pieces show";
  });
}

// A step that files don't keep is none.
TEST(Kinds, KeepTheLettersThatCommandsGiveThem) {
  ForEachKind([](Page& page, const CDiagramObject& object) {
    const auto check = [&](const char* name, bool isOffered, const std::function<void()>& edit) {
      // Holding the old state keeps its address taken, so a different pointer afterwards surely
      // means a new state.
      const std::shared_ptr<const PageState> before = page.SharedState();
      edit();
      EXPECT_EQ(page.SharedState() != before, isOffered) << name << ": has the record a row for it?";
    };
    const bool isTyped = object.TextAt(ToFloat(object.GetBoundRect()).Centre()).has_value();
    EXPECT_TRUE(!isTyped || HasLetters(object, LetterPart::Font)) << "Letters() is missing";
    check("font", HasLetters(object, LetterPart::Font), [&] { SetTextFace(page, "Courier New"); });
    check("size", HasLetters(object, LetterPart::Font), [&] { SetTextSize(page, 33); });
    for (const LetterPart part : {LetterPart::Bold, LetterPart::Italic, LetterPart::Underline})
      check("bold, italic or underline", HasLetters(object, part), [&] { ToggleLetters(page, part); });
    // Left comes first, so that aligning right is a change even for a kind that begins at the
    // right.
    AlignText(page, ParagraphAlign::Left, false);
    check("side", HasSides(object), [&] { AlignText(page, ParagraphAlign::Right, false); });
  });
}
