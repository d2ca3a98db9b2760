/*
 * Collects four digits of a birth year and passes or fails the age they give. Add changes
 * m_Values, repaints and judges; a pass calls PassAction, while a fail shakes the display and then
 * clears it in Fail. Busy, shaking and CanAcceptInput all block typing. Apart from that, OnFrame
 * counts the time without touch while the screen is fully shown.
 */
#include "framework/mirelstore/ParentalLockView.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Text.h"
#include "framework/mirelutils/DateTimeUtil.h"

using namespace engine;

namespace MirelStore {

static constexpr size_t kDigits = 4;

void ParentalLockView::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_MinAge", m_MinAge);
  f("m_MaxAge", m_MaxAge);
  f("m_MaxFailedAttempts", m_MaxFailedAttempts);
  f("m_TimeoutInSeconds", m_TimeoutInSeconds);
  f("m_ShakeContainer", m_ShakeContainer);
  f("m_KeypadButtons", m_KeypadButtons);
  f("m_YearTexts", m_YearTexts);
  f("m_UnhighlightedColor", m_UnhighlightedColor);
  f.Operation("Add", this, &ParentalLockView::Add);
  f.Operation("Cancel", this, &ParentalLockView::Cancel);
}

void ParentalLockView::OnStart() {
  if (m_MaxAge < m_MinAge || m_MinAge < 0) Log::Error("Invalid MinAge or MaxAge");
  // The colours must be read before Repaint overwrites them. A missing text still adds an entry,
  // to keep the indexes in step with m_YearTexts.
  for (const Ref<Text>& text : m_YearTexts) m_HighlightedColors.push_back(text ? text->GetColor() : Color());
  Repaint();
}

void ParentalLockView::Repaint() {
  for (size_t i = 0; i < m_YearTexts.size(); ++i) {
    if (!m_YearTexts[i]) continue;
    bool filled = i < m_Values.size();
    m_YearTexts[i]->SetText(filled ? std::to_string(m_Values[i]) : "·");
    if (i < m_HighlightedColors.size())
      m_YearTexts[i]->SetColor(filled ? m_UnhighlightedColor : m_HighlightedColors[i]);
  }
  ColorKeys();
}

void ParentalLockView::ColorKeys() {
  // With two digits typed the keys take the colour of slot index 2. When all slots are full there
  // is no next one, and the keys keep their colour.
  if (m_Values.size() >= m_HighlightedColors.size()) return;
  for (const Ref<Graphic>& key : m_KeypadButtons)
    if (key) key->SetColor(m_HighlightedColors[m_Values.size()]);
}

// --- The year

ParentalLockView::Status ParentalLockView::Judge(const std::vector<int>& digits, int yearNow) const {
  // Anything but four digits is undecided, so typing goes on without a verdict. Invalid age limits
  // also give Unknown, and then nobody passes.
  if (digits.size() != kDigits || m_MinAge < 0 || m_MaxAge < m_MinAge) return Status::Unknown;
  int year = 0;
  for (int digit : digits) year = year * 10 + digit;
  // With limits 18 and 130, both included, and yearNow 2024: 2006 gives 18 and passes, 2007 gives
  // 17 and fails, 1893 gives 131 and fails. A future year gives a negative age and fails.
  int age = yearNow - year;
  return age < m_MinAge || age > m_MaxAge ? Status::Fail : Status::Pass;
}

static int YearNow() {
  // Relies on ToString beginning with a four-digit year.
  return std::stoi(MirelUtils::DateTimeUtil::ToString(MirelUtils::DateTimeUtil::Now()).substr(0, 4));
}

void ParentalLockView::Add(int value) {
  if (IsBusy || m_IsShaking || !CanAcceptInput) return;
  if (value < -1 || value > 9) return Log::Error("Invalid value: " + std::to_string(value));
  // A fifth digit is dropped, but the four that are there are judged again below.
  if (value >= 0 && m_Values.size() < kDigits) m_Values.push_back(value);
  if (value < 0 && !m_Values.empty()) m_Values.pop_back();
  Repaint();
  Status status = Judge(m_Values, YearNow());
  if (status == Status::Fail) StartRoutine(Shake());
  if (status == Status::Pass) InvokeIfNotBusy(PassAction);
}

Routine ParentalLockView::Shake() {
  static constexpr float kWay = 10, kMoveSeconds = 0.05f;
  static constexpr int kMoves = 6;
  // Blocks Add, so no second shake can start and take a shifted position for the resting one.
  m_IsShaking = true;
  SceneObject& container = m_ShakeContainer ? *m_ShakeContainer : Owner();
  Vector3 rest = container.LocalPosition();
  for (int move = 0; move < kMoves; ++move) {
    float from = container.LocalPosition().x - rest.x;
    // The targets are -10, 10, -10, 10, -10 and 0, so the last move leads back to rest.
    float to = move == kMoves - 1 ? 0 : move % 2 ? kWay : -kWay;
    for (float elapsed = 0; elapsed < kMoveSeconds; elapsed += Time::DeltaTime()) {
      // Eases each move in and out: a quarter of the time covers about 0.16 of the way, half the
      // time covers half.
      float t = elapsed / kMoveSeconds, share = t * t * (3 - 2 * t);
      container.SetLocalPosition(rest + Vector3(from + (to - from) * share, 0, 0));
      co_await NextFrame();
    }
    // The loop ends before t reaches 1, so the exact target is set here.
    container.SetLocalPosition(rest + Vector3(to, 0, 0));
  }
  m_IsShaking = false;
  Fail();
}

void ParentalLockView::Fail() {
  m_Values.clear();
  Repaint();
  InvokeIfNotBusy(FailAction);
  // With a limit of 3 the first two failures return here and the third locks the keypad for the
  // rest of this view's life. A limit below 1 doesn't even count.
  if (m_MaxFailedAttempts < 1 || ++NumOfFailedAttempts < m_MaxFailedAttempts) return;
  CanAcceptInput = false;
  CallAfter(0.2f, {this, [this] { InvokeIfNotBusy(MaxFailedAttemptsAction); }});
}

// --- Giving up

void ParentalLockView::OnDidAppear(bool animated) {
  AnimatedView::OnDidAppear(animated);
  IsTimeoutActive = true;
}
void ParentalLockView::OnWillDisappear(bool animated) {
  AnimatedView::OnWillDisappear(animated);
  IsTimeoutActive = false;
}

void ParentalLockView::OnEscapeButtonPressed() {
  // Disarmed first, so that a timeout can't follow the cancel.
  IsTimeoutActive = false;
  Cancel();
}

void ParentalLockView::OnFrame() {
  if (!IsTimeoutActive) return;
  // Any touch sets the count back to zero, not just one on a key.
  TimeSinceLastInput = Input::TouchCount() > 0 ? 0 : TimeSinceLastInput + Time::DeltaTime();
  if (m_TimeoutInSeconds <= 0 || TimeSinceLastInput < m_TimeoutInSeconds) return;
  // Switched off before the call, so the timeout fires once and not on every later frame.
  IsTimeoutActive = false;
  InvokeIfNotBusy(TimeoutAction);
}

}  // namespace MirelStore
