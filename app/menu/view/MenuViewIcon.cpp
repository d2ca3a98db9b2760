/*
 * Moves an icon by two independent routines and fits the selection mark to the icon's size. The
 * hop changes the height of the icon itself, the shine that of the strip alone. Each runs under a
 * name of its own, so starting one again replaces its earlier run and leaves the other alone.
 */
#include "app/menu/view/MenuViewIcon.h"

#include "app/menu/controls/Attach.h"
#include "engine/core/Time.h"

using namespace engine;

namespace VornaletBundle {

void MenuViewIcon::Fields(FieldVisitor& f) {
  f("m_ContentRootLayer", m_ContentRootLayer);
  f("m_IntroAnimationCurve", m_IntroAnimationCurve);
  f("m_IntroAnimationDuration", m_IntroAnimationDuration);
  f("m_IconReflectionStripMeshTransform", m_IconReflectionStrip);
  f("m_IconReflectionStripMask", m_IconReflectionStripMask);
  f("m_IconReflectionStripAnimationCurve", m_IconReflectionStripAnimationCurve);
  f("m_IconReflectionStripAnimationDuration", m_IconReflectionStripAnimationDuration);
  f("m_ReflectionStripAnimationDelay", m_ReflectionStripAnimationDelay);
  f("m_SelectionMark", m_SelectionMark);
}

void MenuViewIcon::OnCreate() {
  Owner().GetOrAdd<MirelCore::Layer>();
  // Looked for, or made, only when the field was left empty. SetOptionContent relies on it.
  if (!m_ContentRootLayer)
    m_ContentRootLayer = FindOrCreateChild(Owner(), "ContentRoot").GetOrAdd<MirelCore::Layer>();
}

// The row enlarges the chosen icon, and the mark comes out from behind it as it grows.
void MenuViewIcon::OnFrame() {
  if (!m_SelectionMark) return;
  constexpr float kGrown = 1.2f, kHidden = 0.9f;
  // How far the icon has grown from scale 1 to 1.2, held within 0..1. At 1.1 the share is 0.5 and
  // the mark's scale 0.95; the mark is off up to a scale of about 1.01.
  const float share = Clamp01((Owner().LossyScale().x - 1) / (kGrown - 1));
  m_SelectionMark->SetActive(share > 0.05f);
  m_SelectionMark->SetLocalScale(Lerp(kHidden, 1.f, share));
}

void MenuViewIcon::SetOptionContent(SceneObject& content) {
  // Content with a layer of its own is attached layer to layer, other content to the object that
  // carries the root layer.
  if (Ref<MirelCore::Layer> layer = content.Get<MirelCore::Layer>())
    AffixTo(*layer, *m_ContentRootLayer);
  else
    AffixTo(content, m_ContentRootLayer->Owner());
}

void MenuViewIcon::PlayAnimation(float delay) {
  StopRoutine("Hop");
  StartRoutine(Hop(delay), "Hop");
}
void MenuViewIcon::PlayReflectionStripAnimation() {
  StopRoutine("Shine");
  StartRoutine(Shine(), "Shine");
}

static void SetHeight(SceneObject& object, float height) {
  // Sets x to 0 as well and keeps only z, so an object moved by this can't have a sideways offset
  // of its own.
  object.SetLocalPosition({0, height, object.LocalPosition().z});
}

Routine MenuViewIcon::Hop(float delay) {
  co_await Seconds(delay);
  for (float t = 0; t < m_IntroAnimationDuration; t += Time::DeltaTime()) {
    SetHeight(Owner(), m_IntroAnimationCurve(t / m_IntroAnimationDuration));
    co_await NextFrame();
  }
  // The loop stops short of the curve's end, so the resting height is set here; with a duration of
  // 0 this is the only step.
  SetHeight(Owner(), m_IntroAnimationCurve(1));
}

Routine MenuViewIcon::Shine() {
  // Strip and mask work only as a pair. If either is missing there is no shine, and nothing waits.
  if (!m_IconReflectionStrip || !m_IconReflectionStripMask) co_return;
  co_await Seconds(m_ReflectionStripAnimationDelay);
  for (const Ref<SceneObject>& part : {m_IconReflectionStripMask, m_IconReflectionStrip})
    part->SetActive(true);
  for (float t = 0; t < m_IconReflectionStripAnimationDuration; t += Time::DeltaTime()) {
    SetHeight(*m_IconReflectionStrip,
              m_IconReflectionStripAnimationCurve(t / m_IconReflectionStripAnimationDuration));
    co_await NextFrame();
  }
  for (const Ref<SceneObject>& part : {m_IconReflectionStripMask, m_IconReflectionStrip})
    part->SetActive(false);
}

}  // namespace VornaletBundle
