/*
 * Turns the steps of a transition into one icon's alpha, background colour and scale. The
 * transition calls the OnIcon methods in the order appear, stay visible, disappear. Colour and
 * scale are written at once; alpha is first stored, then written to the sprites and to a
 * self-drawing icon in OnLateFrame, and just in frames where it changed.
 */
#include "app/menu/widget/MenuModuleWidgetIcon.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"
#include "framework/base/curves/Easing.h"

using namespace engine;
using MirelEasing::Cubic;

namespace VornaletBundle {

void MenuModuleWidgetIcon::Fields(FieldVisitor& f) {
  f("m_ScaleTransform", m_ScaleTransform);
  f("m_HasAppearingScale", m_HasAppearingScale);
  f("m_HasDisappearingScale", m_HasDisappearingScale);
  f("m_HasBouncingScale", m_HasBouncingScale);
  f("m_MinScale", m_MinScale);
  f("m_MaxScale", m_MaxScale);
  f("m_ColoredBackground", m_ColoredBackground);
  f("m_BackgroundColor", m_BackgroundColor);
}

// --- Alpha: the icon's own transition times what a fade of the whole widget asks for

void MenuModuleWidgetIcon::SetOwnAlpha(float alpha) {
  // The exchange returns the old value, so an equal alpha costs nothing, and |= keeps a change
  // made earlier in the same frame.
  m_AlphaChanged |= std::exchange(m_OwnAlpha, alpha) != alpha;
}

void MenuModuleWidgetIcon::SetAlpha(float alpha) {
  m_AlphaChanged |= std::exchange(m_WidgetAlpha, alpha) != alpha;
}

void MenuModuleWidgetIcon::OnLateFrame() {
  if (!std::exchange(m_AlphaChanged, false)) return;
  // The lower one wins: an own alpha of 0.5 under a widget alpha of 0.8 gives 0.5.
  float alpha = std::min(m_OwnAlpha, m_WidgetAlpha);
  for (const Ref<SpriteRenderer>& sprite : GetAllBelow<SpriteRenderer>())
    sprite->SetColor(sprite->GetColor().WithAlpha(alpha));
  if (Ref<IWidgetIconDrawing> drawing = Get<IWidgetIconDrawing>()) drawing->SetAlpha(alpha);
}

void MenuModuleWidgetIcon::ResetIcon() { SetOwnAlpha(0); }

// --- Colour and scale

void MenuModuleWidgetIcon::Tint(const Color& color) {
  // The background keeps its present alpha here, because OnLateFrame is what sets it.
  if (m_ColoredBackground) m_ColoredBackground->SetColor(color.WithAlpha(m_ColoredBackground->GetColor().a));
}

void MenuModuleWidgetIcon::SetBackgroundColor(const Color& color) {
  m_BackgroundColor = color;
  Tint(color);
}

// 0: at rest, 1: half way through a swell.
void MenuModuleWidgetIcon::SetScale(float swell) {
  if (m_ScaleTransform) m_ScaleTransform->SetLocalScale(LerpUnclamped(m_MinScale, m_MaxScale, swell));
}

// --- What the transition does

void MenuModuleWidgetIcon::OnIconWillAppear() {
  SetOwnAlpha(0);
  if (m_ColoredBackground) m_PreviousBackgroundColor = m_ColoredBackground->GetColor();
}

void MenuModuleWidgetIcon::OnIconAppearingUpdate(float progress) {
  float eased = Cubic::EaseIn(0.0f, 1.0f, progress);
  SetOwnAlpha(eased);
  // The eased value runs from 1 to 0, so the sine goes from 0 to 1 and back. With scales 1 and 1.2
  // the icon peaks at 1.2 half way and ends at 1.
  if (m_HasAppearingScale) SetScale(std::sin(kPi * MirelEasing::Quadratic::EaseInOut(1, 0, progress)));
  Tint(Lerp(m_PreviousBackgroundColor, m_BackgroundColor, eased));
}

void MenuModuleWidgetIcon::OnIconDidAppear() {
  SetOwnAlpha(1);
  Tint(m_BackgroundColor);
}

void MenuModuleWidgetIcon::OnIconVisibleUpdate(float progress) {
  if (m_HasBouncingScale) SetScale(std::sin(kPi * MirelEasing::Sine::EaseInOut(0, 1, progress)));
}

void MenuModuleWidgetIcon::OnIconDisappearingUpdate(float progress) {
  SetOwnAlpha(Cubic::EaseOut(1.0f, 0.0f, progress));
  if (m_HasDisappearingScale) SetScale(std::sin(kPi * MirelEasing::Quadratic::EaseInOut(1, 0, progress)));
}

}  // namespace VornaletBundle
