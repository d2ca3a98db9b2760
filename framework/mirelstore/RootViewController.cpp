/*
 * Creates the lasting root object for the store's screens and shows or hides the backdrop behind
 * them. CoordinatorRunner sets OnBackButtonPressedAction, awaits Appear before each screen comes
 * in, and awaits Disappear when the last one has gone. Whether the backdrop's object is active
 * serves as the record of whether it is shown.
 */
#include "framework/mirelstore/RootViewController.h"

#include "engine/content/Resources.h"
#include "engine/core/Fields.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Graphic.h"
#include "framework/mirelstore/TransitionUtil.h"

using namespace engine;

namespace MirelStore {

Routine BackgroundView::Appear(bool animated) { return TransitionUtil::FadeIn(*this, animated); }
Routine BackgroundView::Disappear(bool animated) { return TransitionUtil::FadeOut(*this, animated); }
void BackgroundView::ShowBackgroundGraphic(bool show) {
  // Switches only the graphic; the object stays active, so the backdrop still counts as shown.
  if (Ref<Graphic> graphic = Get<Graphic>()) graphic->SetEnabled(show);
}

Ref<RootViewController> RootViewController::CreateInstance() {
  Ref<SceneObject> original = Resources::Load<SceneObject>("store/RootViewController");
  // Gives null if the resource can't be loaded, so callers must check.
  if (!original) return nullptr;
  Ref<SceneObject> object = Instantiate(original);
  object->SetName("MirelStore - RootViewController");
  World::KeepForever(*object);
  return object->Get<RootViewController>();
}

void RootViewController::Fields(FieldVisitor& f) { f("m_CanvasRoot", m_CanvasRoot); }

void RootViewController::OnFrame() {
  if (Input::KeyWentDown(Key::kEscape)) OnBackButtonPressedAction();
}

Routine RootViewController::Appear(bool animated, bool showBackground) {
  // The backdrop is inactive while hidden, so a search that left out inactive objects would not
  // find it.
  Ref<BackgroundView> background = GetBelow<BackgroundView>(Inactive::kInclude);
  if (!background) co_return;
  // Done before the early return, so each new screen sets the graphic anew even when the backdrop
  // is already up.
  background->ShowBackgroundGraphic(showBackground);
  if (background->Owner().IsActive()) co_return;
  // Activated before the fade, which then runs on a live object.
  background->Owner().SetActive(true);
  co_await background->Appear(animated);
}

Routine RootViewController::Disappear(bool animated) {
  Ref<BackgroundView> background = GetBelow<BackgroundView>(Inactive::kInclude);
  if (!background || !background->Owner().IsActive()) co_return;
  co_await background->Disappear(animated);
  // Only after the fade, or it would vanish at once. Being inactive also lets the next Appear fade
  // it in again.
  background->Owner().SetActive(false);
}

}  // namespace MirelStore
