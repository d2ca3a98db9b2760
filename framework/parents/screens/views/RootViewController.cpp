/*
 * Creates the object that the parents' screens stand on, and switches its camera and backdrop.
 * Appear turns the camera on and fades the backdrop in, unless that is already up; Disappear goes
 * the other way and leaves the camera for last, so that the fade can still be seen. OnFrame turns
 * the escape key into an event for whoever listens.
 */
#include "framework/parents/screens/views/RootViewController.h"

#include "engine/content/Resources.h"
#include "engine/core/Fields.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/Graphic.h"
#include "framework/parents/screens/views/TransitionUtil.h"

using namespace engine;

namespace MirelStore {

Routine BackgroundView::Appear(bool animated) { return TransitionUtil::FadeIn(*this, animated); }
Routine BackgroundView::Disappear(bool animated) { return TransitionUtil::FadeOut(*this, animated); }
void BackgroundView::SetGraphicEnabled(bool enabled) {
  if (Ref<Graphic> graphic = Get<Graphic>()) graphic->SetEnabled(enabled);
}

Ref<RootViewController> RootViewController::CreateInstance() {
  Ref<SceneObject> original = Resources::Load<SceneObject>("MirelStore/RootViewController");
  if (!original) return nullptr;
  Ref<SceneObject> object = Instantiate(original);
  object->SetName("MirelStore - RootViewController");
  World::KeepForever(*object);
  return object->Get<RootViewController>();
}

void RootViewController::Fields(FieldVisitor& f) {
  f("m_CanvasRoot", m_CanvasRoot);
  f("m_Camera", m_Camera);
}

Ref<Camera> RootViewController::Camera() {
  // Inactive objects are searched as well, because Disappear switches the camera's object off.
  if (!m_Camera) m_Camera = GetBelow<engine::Camera>(Inactive::kInclude);
  return m_Camera;
}

void RootViewController::OnFrame() {
  if (Input::KeyWentDown(Key::kEscape)) OnBackButtonPressedAction();
}

Routine RootViewController::Appear(bool animated, bool showBackground) {
  if (Camera()) m_Camera->Owner().SetActive(true);
  Ref<BackgroundView> background = GetBelow<BackgroundView>(Inactive::kInclude);
  if (!background) co_return;
  // Comes before the early return, so a later screen can still show or hide the graphic of a
  // backdrop that is already up.
  showBackground ? background->ShowBackgroundGraphic() : background->HideBackgroundGraphic();
  if (background->Owner().IsActive()) co_return;
  background->Owner().SetActive(true);
  // Not animated, this sets alpha to 0 at once, so the fade starts from nothing and not from
  // whatever alpha was left.
  co_await background->Disappear(false);
  co_await background->Appear(animated);
}

Routine RootViewController::Disappear(bool animated) {
  Ref<BackgroundView> background = GetBelow<BackgroundView>(Inactive::kInclude);
  if (background && background->Owner().IsActive()) {
    co_await background->Disappear(animated);
    background->HideBackgroundGraphic();
    background->Owner().SetActive(false);
  }
  if (Camera()) m_Camera->Owner().SetActive(false);
}

}  // namespace MirelStore
