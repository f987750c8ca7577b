#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/editing/TextEditing.h"
#include "objects/calendar/CalendarObject.h"
#include "objects/connector/Connector.h"

TEST(Letters, OfDaysAndLabelsAreChosenLikeThoseOfTexts) {
  Page page;
  {
    EditStep step(page);
    const ObjectId calendar = step.Add(std::make_unique<CCalendarObject>()).m_id;
    const std::array line{Point{0, 0}, Point{200, 100}};
    auto connector = std::make_unique<CConnector>(ConnectorKind::Arrow, line);
    connector->m_labelText = "label";
    const ObjectId label = step.Add(std::move(connector)).m_id;
    step.Select(Selection{{calendar, label}, calendar});
    step.Commit();
  }
  const auto heightOfLabel = [&] {
    return static_cast<const CConnector&>(*page.State().Objects()[1]).m_labelRect.Height();
  };
  SetTextFace(page, "Times New Roman");
  SetTextSize(page, 30);
  ToggleLetters(page, LetterFlag::Bold);
  for (const ObjectPtr& object : page.State().Objects()) {
    EXPECT_EQ(object->TextLetters()->m_faceName, "Times New Roman");
    EXPECT_EQ(object->TextLetters()->m_fontSize, 30);
  }
  EXPECT_TRUE(page.Current()->TextLetters()->m_bold);
  EXPECT_GE(heightOfLabel(), 30);
}
