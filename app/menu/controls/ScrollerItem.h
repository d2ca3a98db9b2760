#pragma once
// One place in the row: shows one content object, and reports taps on it.
#include "app/menu/controls/Positionable.h"
#include "engine/core/Event.h"
#include "framework/base/scenes/Layer.h"
#include "framework/play/touch/TouchArea.h"

namespace VornaletBundle {

class ScrollerItem : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  engine::Event<ScrollerItem*> WasTapped;

  void Attach(engine::SceneObject& content);
  engine::SceneObject* Content() const { return m_Content.Get(); }
  // What a copy is a copy of; for an original, its own content.
  engine::SceneObject* OriginalContent() const {
    return m_OriginalContent ? m_OriginalContent.Get() : Content();
  }
  void SetOriginalContent(engine::SceneObject* content) { m_OriginalContent = content; }
  MirelCore::Layer& Layer() const { return *m_Layer; }

  engine::Vector2 DefaultSize() const { return m_DefaultSize; }
  engine::Vector2 CurrentSize() const;
  engine::Vector2 LocalPosition() const { return Owner().LocalPosition().XY(); }
  engine::Vector2 TargetLocalPosition() const;
  void SetTargetLocalPosition(engine::Vector2 target);
  void SetTargetLocalScale(engine::Vector2 scale);
  void UpdateScrollerItem(bool animated);  // a step toward the targets, or right onto them
  void Bounce();

 private:
  void OnTouchUp(MirelTouch::TouchArea& area, MirelTouch::Touch& touch);
  engine::Ref<engine::SceneObject> m_Content, m_OriginalContent;
  engine::Ref<MirelCore::Layer> m_Layer, m_ItemRootLayer;
  engine::Ref<IPositionable> m_Positionable;
  engine::Ref<IScaleable> m_Scaleable;
  engine::Ref<MirelTouch::TouchArea> m_TouchArea;
  engine::Ref<MirelTouch::TouchAreaObserver> m_TouchAreaObserver;
  engine::Vector2 m_DefaultSize;
  float m_BounceStrength = 0.125f;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
