/*
 * Lays out a corner button from percentages and handles its press. A layout runs at the start and
 * when both screen dimensions have changed, and does nothing until a canvas and a rect transform
 * are found. A press must pass two gates, the clickable flag and the running bounce; it then
 * starts the bounce, plays the sound and calls the authored event. The press, the routine and
 * OnDisable share the bounce flag.
 */
#include "framework/app/buttons/UIButton.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace VornaletApp {

void UIButton::Fields(FieldVisitor& f) {
  f("m_Corner", m_Corner), f("m_IconImage", m_IconImage), f("m_BackgroundImage", m_BackgroundImage);
  f("m_BackgroundColor", m_BackgroundColor), f("m_IconColor", m_IconColor),
      f("m_AnimDuration", m_AnimDuration);
  f("m_AnimationCurve", m_AnimationCurve), f("m_ClickAudio", m_ClickAudio), f("m_OrderX", m_OrderX),
      f("m_OrderY", m_OrderY);
  f("m_RelativeSize", m_RelativeSize), f("m_RelativePadding", m_RelativePadding), f("m_OnClick", m_OnClick);
}

static Vector2 ScreenSize() {
  return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

void UIButton::OnStart() {
  m_Resolution = ScreenSize();
  if (m_OnClick.Calls().empty())
    Log::Warning("The button " + OwnerName() +
                     " is not assigned any onClick functionality. It might've been forgotten or some "
                     "reference to a method "
                     "might be broken",
                 this);
  Relayout();
}

// Turning the device changes both.
void UIButton::OnFrame() {
  Vector2 size = ScreenSize();
  if (std::abs(size.x - m_Resolution.x) <= 0.1f || std::abs(size.y - m_Resolution.y) <= 0.1f) return;
  m_Resolution = size;
  Relayout();
}

// --- Layout

const Ref<Canvas>& UIButton::Canvas() {
  // Looked up on first use and then kept; while none is found, each call looks again.
  if (!m_Canvas) m_Canvas = GetAbove<engine::Canvas>();
  return m_Canvas;
}

bool UIButton::ArePrerequisitesMet() {
  bool met = Canvas() && RectTransform::Of(&Owner());
  if (!met && m_ShouldPrintWarning)
    Log::Warning(
        "UIButton component should be placed inside a canvas and must be parented by an active UIManager "
        "component to work.",
        this);
  // Several failures in a row warn once; a success arms the warning again.
  m_ShouldPrintWarning = met;
  return met;
}

void UIButton::ApplyColors() {
  if (m_IconImage) m_IconImage->SetColor(m_IconColor);
  if (m_BackgroundImage) m_BackgroundImage->SetColor(m_BackgroundColor);
}

void UIButton::Relayout() {
  if (!ArePrerequisitesMet()) return;
  ApplyColors();
  Rect pixels = Canvas()->PixelRect();
  float shorter = std::min(pixels.width, pixels.height), aspect = pixels.width / pixels.height;
  // Gives the button's place as a share of the shorter side. With padding 2 and size 10, order 0
  // gives 0.02 + 0.05 = 0.07 and order 1 gives 0.04 + 0.15 = 0.19, one size and one padding
  // further in.
  auto share = [&](int order) {
    auto n = static_cast<float>(order);
    return m_RelativePadding / 100 * (n + 1) + m_RelativeSize / 100 * (n + 0.5f);
  };
  Vector2 anchor(share(m_OrderX), share(m_OrderY));
  // Anchors are shares of each side, so the longer side's share shrinks to cover the same pixels:
  // on a 1000 by 2000 canvas 0.07 becomes 0.035 in y, which is 70 pixels both ways.
  if (aspect < 1)
    anchor.y *= aspect;
  else
    anchor.x /= aspect;
  if (m_Corner == Corner::TopRight || m_Corner == Corner::BottomRight) anchor.x = 1 - anchor.x;
  if (m_Corner == Corner::TopRight || m_Corner == Corner::TopLeft) anchor.y = 1 - anchor.y;

  RectTransform& rect = *RectTransform::Of(&Owner());
  rect.SetAnchors(anchor, anchor);
  // Dividing by the scale factor turns pixels into canvas units: 1000 pixels at factor 2 and size
  // 10 make 50 units.
  float size = shorter / Canvas()->ScaleFactor() / 100 * m_RelativeSize;
  for (const Ref<RectTransform>& below : GetAllBelow<RectTransform>(Inactive::kInclude))
    below->SetSize({size, size});
  rect.SetAnchoredPosition({0, 0});
}

// --- Pressing

void UIButton::OnPointerDown(PointerEvent&) {
  if (!m_CanClick || m_IsInAnim) return;
  if (m_AnimDuration > 0) StartRoutine(Bounce());
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance(); audio && m_ClickAudio)
    audio->Play(m_ClickAudio);
  m_OnClick();
}

Routine UIButton::Bounce() {
  m_IsInAnim = true;
  float half = m_AnimDuration / 2;
  for (float from : {1.0f, 1.1f}) {
    // The first pass grows from 1 to 1.1, the second shrinks from 1.1 to 1.
    float to = 2.1f - from;
    for (float elapsed = 0; elapsed < half;) {
      elapsed += Time::DeltaTime();
      // The last frame of a pass may overshoot the half, so the curve's input is held at 1.
      float scale = Lerp(from, to, m_AnimationCurve(Clamp01(elapsed / half)));
      Owner().SetLocalScale({scale, scale, 1});
      co_await EndOfFrame();
    }
  }
  Owner().SetLocalScale(1);
  m_IsInAnim = false;
}

// The bounce ends with the object.
void UIButton::OnDisable() {
  // If the flag stayed set after a bounce was cut short, OnPointerDown would refuse later presses.
  if (m_IsInAnim && !Owner().IsActive()) {
    Owner().SetLocalScale(1);
    m_IsInAnim = false;
  }
}

}  // namespace VornaletApp
