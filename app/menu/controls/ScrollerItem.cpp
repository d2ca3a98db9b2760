/*
 * Wraps a piece of content so that a scroller can place, scale and bounce it and hear when it is
 * tapped. Attach measures the content and puts it under the item's root; targets are then set from
 * outside, and UpdateScrollerItem moves towards them. Position, scale and touch parts are
 * optional, and the item does without any that are not set.
 */
#include "app/menu/controls/ScrollerItem.h"

#include "app/menu/controls/Attach.h"
#include "engine/core/Fields.h"
#include "framework/base/objects/SceneExtensions.h"

using namespace engine;

namespace VornaletBundle {

void ScrollerItem::Fields(FieldVisitor& f) {
  f("m_ItemRootLayer", m_ItemRootLayer);
  f("m_Positionable", m_Positionable);
  f("m_Scaleable", m_Scaleable);
  f("m_TouchArea", m_TouchArea);
  f("m_TouchAreaObserver", m_TouchAreaObserver);
  f("m_BounceStrength", m_BounceStrength);
}

void ScrollerItem::OnCreate() {
  m_Layer = Owner().GetOrAdd<MirelCore::Layer>();
  // Attach relies on this root, so it has to exist before any content arrives.
  if (!m_ItemRootLayer) m_ItemRootLayer = FindOrCreateChild(Owner(), "ItemRoot").GetOrAdd<MirelCore::Layer>();
}

void ScrollerItem::OnEnable() {
  if (m_TouchArea && !m_TouchArea->Camera) m_TouchArea->Camera = Camera::Main();
  if (!m_TouchAreaObserver) return;
  // Ends the earlier subscription first, so that enabling twice does not report one tap twice.
  heard_.End();
  heard_.To(m_TouchAreaObserver->TouchUpDelegate, this, &ScrollerItem::OnTouchUp);
}

void ScrollerItem::OnDisable() { heard_.End(); }

void ScrollerItem::OnTouchUp(MirelTouch::TouchArea&, MirelTouch::Touch& touch) {
  if (touch.IsTap()) WasTapped(this);
}

void ScrollerItem::Attach(SceneObject& content) {
  m_Content = &content;
  // Measured before AffixTo resets the content's transform; swapping the steps could change the
  // size.
  m_DefaultSize = MirelUtils::RendererExtensions::GetBoundsBelow(content).Size().XY();
  if (Ref<MirelCore::Layer> layer = content.Get<MirelCore::Layer>())
    AffixTo(*layer, *m_ItemRootLayer);
  else
    AffixTo(content, m_ItemRootLayer->Owner());
}

Vector2 ScrollerItem::CurrentSize() const {
  // A default size of 4 by 3 at a scale of 0.5 gives 2 by 1.5.
  return m_Scaleable ? m_DefaultSize * m_Scaleable->LocalScale() : m_DefaultSize;
}
Vector2 ScrollerItem::TargetLocalPosition() const {
  return m_Positionable ? m_Positionable->TargetLocalPosition() : Vector2();
}
void ScrollerItem::SetTargetLocalPosition(Vector2 target) {
  if (m_Positionable) m_Positionable->SetTargetLocalPosition(target);
}
void ScrollerItem::SetTargetLocalScale(Vector2 scale) {
  if (m_Scaleable) m_Scaleable->SetTargetLocalScale(scale);
}

// Without animation it jumps straight to the targets.
void ScrollerItem::UpdateScrollerItem(bool animated) {
  if (m_Positionable) {
    if (animated)
      m_Positionable->UpdatePosition();
    else
      m_Positionable->SetLocalPosition(m_Positionable->TargetLocalPosition());
  }
  if (m_Scaleable) {
    if (animated)
      m_Scaleable->UpdateScale();
    else
      m_Scaleable->SetLocalScale(m_Scaleable->TargetLocalScale());
  }
}

void ScrollerItem::Bounce() {
  if (m_Scaleable) m_Scaleable->Bounce(m_BounceStrength);
}

}  // namespace VornaletBundle
