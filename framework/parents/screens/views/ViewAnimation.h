#pragma once
// Small moves of a screen's content: forms run them when the on-screen keyboard comes and goes.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class Canvas;
class RectTransform;
}  // namespace engine

namespace MirelStore {

class View;

class AbstractViewAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Action OnAnimationStartAction;
  float Duration() const { return m_Duration; }
  void SetDuration(float seconds) { m_Duration = seconds; }
  void RunAnimation(engine::Action onCompleteCallback = {});  // instead of one that still runs
  virtual engine::Routine RunAnimationAsync(engine::Action onCompleteCallback) = 0;

 protected:
  engine::Ref<engine::Canvas> Canvas();
  // Faster and faster: each frame goes a share of what is left.
  engine::Routine MoveTo(float y);
  engine::Ref<engine::RectTransform> m_AnimationTarget;

 private:
  float m_Duration = 0.25f;
  engine::Ref<MirelStore::View> m_View;
  engine::Routine m_Routine;
};

}  // namespace MirelStore
