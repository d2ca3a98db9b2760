#pragma once
// The gate. It asks for a year of birth, and lets in whoever is old enough. Nothing of it is stored.
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "framework/parents/screens/views/AnimatedView.h"

namespace engine {
class Button;
class Graphic;
class Text;
}  // namespace engine

namespace MirelStore {

// What every gate has: its outcomes, a limit of attempts, and a time without touches after which it gives up.
class ParentalLockView : public AnimatedView {
 public:
  engine::Action CancelAction, FailAction, PassAction, TimeoutAction, MaxFailedAttemptsAction;
  void OnFrame() override;
  void OnDidAppear(bool animated) override;
  void OnWillDisappear(bool animated) override;
  void OnEscapeButtonPressed() override;

  virtual void Cancel() { InvokeIfNotBusy(CancelAction); }
  virtual void Pass() { InvokeIfNotBusy(PassAction); }
  virtual void Fail();
  virtual void Clear() {}

 protected:
  bool CanAcceptInput = true;

 private:
  float TimeSinceLastInput = 0;
  bool IsTimeoutActive = false;
  int NumOfFailedAttempts = 0;
};

class AgeVerificationParentalLockView : public ParentalLockView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Repaint() override;
  void Clear() override;
  void Fail() override;
  void Add(int value);  // a digit; -1 takes the last one away

  enum class AgeVerificationStatus { Unknown, Pass, Fail };
  // Of four digits; only years count, no days. Limits that make no sense let nobody in.
  static AgeVerificationStatus Judge(const std::vector<int>& digits, int yearNow, int minAge, int maxAge);

 private:
  void ColorKeys();
  void TypeDigits();
  void Answer();
  engine::Routine Shake();

  engine::Ref<engine::SceneObject> m_ShakeContainer;
  engine::Ref<engine::Button> m_CancelButton;
  std::vector<engine::Ref<engine::Graphic>> m_KeypadButtons;  // wear the colour of the slot that is next
  std::vector<engine::Ref<engine::Text>> m_YearTexts;
  engine::Ref<engine::Text> m_TitleText, m_InstructionText, m_PrivacyText;
  engine::Color m_UnhighlightedColor;  // of a slot with a digit
  std::vector<engine::Color> m_HighlightedColors;
  std::vector<int> m_Values;
  int m_SecondsToWait = 0;
  bool m_WasReady = false;
};

}  // namespace MirelStore
