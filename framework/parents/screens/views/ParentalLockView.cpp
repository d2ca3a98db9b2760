/*
 * Runs the gate that asks for a year of birth. Keypad and typed keys both go through Add, which
 * changes m_Values, repaints and lets Answer judge what is there. A fitting year forgets the
 * earlier wrong ones and passes; a wrong one is recorded, shaken, and then given to Fail, which
 * counts it and empties the slots. OnFrame looks after what depends on time: the timeout, the wait
 * that WrongYears asks for, and digits typed before the screen was ready.
 */
#include "framework/parents/screens/views/ParentalLockView.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/settings/StorePrefs.h"
#include "framework/parents/screens/views/WrongYears.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;

namespace MirelStore {

// Without prefs the default limits apply. They are read anew at each use, so a change takes hold
// while the gate is shown.
static StoreParentalLockPrefs Limits() {
  Ref<StorePrefs> prefs = StorePrefs::Find();
  return prefs ? prefs->StoreParentalLockPrefs : StoreParentalLockPrefs();
}

// --- Every gate

void ParentalLockView::Fail() {
  InvokeIfNotBusy(FailAction);
  ++NumOfFailedAttempts;
  int limit = Limits().MaxFailedAttempts;
  // With a limit of 3 the third failure gets past this line; a limit below 1 means there is none.
  if (limit < 1 || NumOfFailedAttempts < limit) return;
  // Shut at once, so that no digit gets in during the 0.2 seconds before the action runs.
  CanAcceptInput = false;
  CallAfter(0.2f, {this, [this] { InvokeIfNotBusy(MaxFailedAttemptsAction); }});
}

void ParentalLockView::OnDidAppear(bool animated) {
  AnimatedView::OnDidAppear(animated);
  IsTimeoutActive = true;
}
void ParentalLockView::OnWillDisappear(bool animated) {
  AnimatedView::OnWillDisappear(animated);
  IsTimeoutActive = false;
}

void ParentalLockView::OnEscapeButtonPressed() {
  // The clock stops first, so that no timeout follows a cancel.
  IsTimeoutActive = false;
  Cancel();
}

void ParentalLockView::OnFrame() {
  if (!IsTimeoutActive) return;
  float limit = Limits().TimeoutInSeconds;
  TimeSinceLastInput = Input::TouchCount() > 0 ? 0 : TimeSinceLastInput + Time::DeltaTime();
  if (limit <= 0 || TimeSinceLastInput < limit) return;
  // Cleared before the action, or it would be invoked again on the next frame.
  IsTimeoutActive = false;
  InvokeIfNotBusy(TimeoutAction);
}

// --- The year of birth

static constexpr size_t kDigits = 4;
using Lock = AgeVerificationParentalLockView;

void Lock::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_ShakeContainer", m_ShakeContainer);
  f("m_CancelButton", m_CancelButton);
  f("m_KeypadButtons", m_KeypadButtons);
  f("m_YearTexts", m_YearTexts);
  f("m_TitleText", m_TitleText), f("m_InstructionText", m_InstructionText), f("m_PrivacyText", m_PrivacyText);
  f("m_UnhighlightedColor", m_UnhighlightedColor);
  f.Operation("Add", this, &Lock::Add);
}

void Lock::OnStart() {
  if (m_CancelButton) m_CancelButton->OnClick.Add(this, &Lock::Cancel);
  StoreParentalLockPrefs limits = Limits();
  // The screen still opens with such limits, but Judge answers Unknown to whatever is typed.
  if (limits.MaxAge < limits.MinAge || limits.MinAge < 0)
    Log::Error("Invalid MinAge or MaxAge", StoreContext::Store());
  // The template's colours have to be kept before the first Repaint paints over them. A missing
  // text gets an entry too, so that indexes match m_YearTexts.
  for (const Ref<Text>& text : m_YearTexts) m_HighlightedColors.push_back(text ? text->GetColor() : Color());
  Repaint();
}

void Lock::Repaint() {
  ParentalLockView::Repaint();
  // Who has to wait reads for how long, "4:59", a cell for the minutes.
  const bool waits = m_SecondsToWait > 0;
  const int seconds = m_SecondsToWait % 60;
  // 125 seconds become "2", ":", "0" and "5".
  const std::string wait[kDigits] = {std::to_string(m_SecondsToWait / 60), ":", std::to_string(seconds / 10),
                                     std::to_string(seconds % 10)};
  for (size_t i = 0; i < m_YearTexts.size(); ++i) {
    if (!m_YearTexts[i]) continue;
    bool filled = i < m_Values.size() || waits;
    m_YearTexts[i]->SetText(waits ? wait[i] : filled ? std::to_string(m_Values[i]) : "·");
    if (i < m_HighlightedColors.size())
      m_YearTexts[i]->SetColor(filled ? m_UnhighlightedColor : m_HighlightedColors[i]);
  }
  auto write = [](const Ref<Text>& where, const char* key, const char* text) {
    if (where) where->SetText(MirelLocalization::LocalizationUtil::GetString(key, text));
  };
  if (waits) {
    write(m_TitleText, "ErrorPasscodeTooManyAttemptsView.Title.Text", "Too many tries");
    write(m_InstructionText, "ErrorTroubleConnectingView.Hint.Text", "Please try again in a moment.");
  } else {
    write(m_TitleText, "AgeVerificationParentalLockView.Title.Text", "Parents");
    write(m_InstructionText, "AgeVerificationParentalLockView.Instructions.Text",
          "Please enter your year of birth.");
  }
  write(m_PrivacyText, "AgeVerificationParentalLockView.Privacy.Text",
        "This information is not stored and is only used for age verification.");
  ColorKeys();
}

void Lock::ColorKeys() {
  // After two digits the keys take the third slot's colour; once the last slot is filled they keep
  // the one they have.
  if (m_Values.size() >= m_HighlightedColors.size()) return;
  for (const Ref<Graphic>& key : m_KeypadButtons)
    if (key) key->SetColor(m_HighlightedColors[m_Values.size()]);
}

// The digits 1, 9, 9, 0 grow into 1, 19, 199, 1990, which in 2024 makes an age of 34. Both limits
// count as inside. A year still to come gives a negative age and fails, since minAge is at least 0
// by then. Fewer than four digits are Unknown, so Answer may ask after each key.
Lock::AgeVerificationStatus Lock::Judge(const std::vector<int>& digits, int yearNow, int minAge, int maxAge) {
  if (digits.size() != kDigits || minAge < 0 || maxAge < minAge) return AgeVerificationStatus::Unknown;
  int year = 0;
  for (int digit : digits) year = year * 10 + digit;
  int age = yearNow - year;
  return age < minAge || age > maxAge ? AgeVerificationStatus::Fail : AgeVerificationStatus::Pass;
}

static int YearNow() {
  // Relies on the date text starting with a year of four digits.
  return std::stoi(MirelUtils::DateTimeUtil::ToString(MirelUtils::DateTimeUtil::Now()).substr(0, 4));
}

// m_WasReady tells two kinds of busy apart. Before it is set, digits are stored and shown but left
// for OnFrame to judge; afterwards a busy view takes none.
void Lock::Add(int value) {
  // What is typed while it still springs up counts as well.
  if ((IsBusy && m_WasReady) || !Group()->Interactable() || !CanAcceptInput ||
      WrongYears::SecondsToWait() > 0)
    return;
  if (value < -1 || value > 9)
    return Log::Error("Invalid value: " + std::to_string(value), StoreContext::Store());
  // A fifth digit is dropped, and so is a -1 when nothing has been typed.
  if (value >= 0 && m_Values.size() < kDigits) m_Values.push_back(value);
  if (value < 0 && !m_Values.empty()) m_Values.pop_back();
  Repaint();
  if (IsBusy) return;
  // Set before Answer, or OnFrame would judge the same digits again and record a wrong year twice.
  m_WasReady = true;
  Answer();
}

void Lock::Answer() {
  StoreParentalLockPrefs limits = Limits();
  switch (Judge(m_Values, YearNow(), limits.MinAge, limits.MaxAge)) {
    case AgeVerificationStatus::Fail:
      WrongYears::Add();  // whoever leaves while it shakes has guessed as well
      StartRoutine(Shake());
      break;
    case AgeVerificationStatus::Pass:
      WrongYears::Forget();
      Pass();
      break;
    case AgeVerificationStatus::Unknown:
      break;
  }
}

void Lock::OnFrame() {
  ParentalLockView::OnFrame();
  // The exchange keeps the new wait and gives back the old one, so this repaints when the second
  // changes, including the last change to 0 that brings the slots back.
  if (const int wait = WrongYears::SecondsToWait(); std::exchange(m_SecondsToWait, wait) != wait) Repaint();
  TypeDigits();
  // Happens once, on the first frame that isn't busy; from then on Add calls Answer itself.
  if (!IsBusy && !std::exchange(m_WasReady, true)) Answer();
}

// Keys do what the buttons do.
void Lock::TypeDigits() {
  for (char32_t character : Utf32(Input::TypedText()))
    if (character >= '0' && character <= '9') Add(static_cast<int>(character - '0'));
  if (Input::KeyWentDown(Key::kBackspace)) Add(-1);
}

Routine Lock::Shake() {
  static constexpr float kWay = 10, kMoveSeconds = 0.05f;
  static constexpr int kMoves = 6;
  // Add refuses input while this is off, so no digit slips in and no second shake starts.
  Group()->SetInteractable(false);
  SceneObject& container = m_ShakeContainer ? *m_ShakeContainer : Owner();
  Vector3 rest = container.LocalPosition();
  for (int move = 0; move < kMoves; ++move) {
    float from = container.LocalPosition().x - rest.x;
    // The targets are -10, 10, -10, 10, -10 and at last 0, where the container came from.
    float to = move == kMoves - 1 ? 0 : move % 2 ? kWay : -kWay;
    for (float elapsed = 0; elapsed < kMoveSeconds; elapsed += Time::DeltaTime()) {
      // Starts and ends each move gently: a quarter of the time covers about 0.16 of the way, half
      // the time covers half.
      float t = elapsed / kMoveSeconds, share = t * t * (3 - 2 * t);
      container.SetLocalPosition(rest + Vector3(from + (to - from) * share, 0, 0));
      co_await NextFrame();
    }
    // The loop ends before share reaches 1, so the exact place is set here; the next move starts
    // from it.
    container.SetLocalPosition(rest + Vector3(to, 0, 0));
  }
  // Empties the slots before input opens again, so the next digit lands in the first one.
  Fail();
  Group()->SetInteractable(true);
}

void Lock::Fail() {
  ParentalLockView::Fail();
  Clear();
}
void Lock::Clear() {
  m_Values.clear();
  Repaint();
}

}  // namespace MirelStore
