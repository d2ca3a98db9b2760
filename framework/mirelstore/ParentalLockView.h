#pragma once
// The gate: it asks for a year of birth, and lets in whoever is old enough. Nothing of it is stored.
#include <vector>

#include "engine/core/Math.h"
#include "framework/mirelstore/AnimatedView.h"

namespace engine {
class Graphic;
class Text;
}  // namespace engine

namespace MirelStore {

class ParentalLockView : public AnimatedView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Action CancelAction, FailAction, PassAction, TimeoutAction, MaxFailedAttemptsAction;
  void OnStart() override;
  void OnFrame() override;
  void OnDidAppear(bool animated) override;
  void OnWillDisappear(bool animated) override;
  void OnEscapeButtonPressed() override;
  void Repaint() override;

  void Add(int value);  // a digit; -1 takes the last one away
  void Cancel() { InvokeIfNotBusy(CancelAction); }

  enum class Status { Unknown, Pass, Fail };
  // Of four digits; only years count, no days.
  Status Judge(const std::vector<int>& digits, int yearNow) const;

 private:
  void Fail();
  void ColorKeys();
  engine::Routine Shake();

  int m_MinAge = 18, m_MaxAge = 130, m_MaxFailedAttempts = 3;  // no limit: 0
  float m_TimeoutInSeconds = 0;                                // without any touch; 0: never
  engine::Ref<engine::SceneObject> m_ShakeContainer;
  std::vector<engine::Ref<engine::Graphic>> m_KeypadButtons;  // wear the colour of the slot that is next
  std::vector<engine::Ref<engine::Text>> m_YearTexts;
  engine::Color m_UnhighlightedColor;  // of a slot with a digit

  std::vector<engine::Color> m_HighlightedColors;
  std::vector<int> m_Values;
  float TimeSinceLastInput = 0;
  int NumOfFailedAttempts = 0;
  bool CanAcceptInput = true, IsTimeoutActive = false, m_IsShaking = false;
};

}  // namespace MirelStore
