#pragma once

#include <functional>
#include <optional>

#include "objects/base/DiagramObject.h"

// What an object must be for something: of some kinds, or as a test says.
//
//   MeantObjects(page, Can::Fill)
//   ShownObject(page, CanWarpCorners)
class ObjectTest {
public:
  using Function = bool (*)(const CDiagramObject&);
  // What is asked of each object. The same question has the same answer as long as the objects are the same.
  struct Question {
    Kinds kinds;
    Function test;

    bool operator==(const Question&) const = default;
  };

  template <class Test>
  ObjectTest(Test test) {
    if constexpr (std::is_convertible_v<Test, Kinds>)
      m_kinds = test;
    else if constexpr (std::is_convertible_v<Test, Function>)
      m_test = Function(test);
    else
      m_test = std::move(test);
  }
  // Only for these kinds is the test asked.
  template <class Test>
  ObjectTest(Kinds kinds, Test test) : ObjectTest(std::move(test)) {
    m_kinds = kinds;
  }

  Kinds PossibleKinds() const { return m_kinds; }
  bool operator()(const CDiagramObject& object) const {
    return m_kinds.Has(object.m_objectKind) && (!m_test || m_test(object));
  }
  // None where the test has values of its own.
  std::optional<Question> AsQuestion() const {
    if (!m_test) return Question{m_kinds, nullptr};
    const Function* function = m_test.target<Function>();
    return function ? std::optional(Question{m_kinds, *function}) : std::nullopt;
  }

private:
  Kinds m_kinds = Kinds::All();
  std::function<bool(const CDiagramObject&)> m_test;
};
