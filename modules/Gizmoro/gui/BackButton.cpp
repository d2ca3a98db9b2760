/*
 * Leaves the level once: a click that passes the checks freezes the menu and starts a routine that
 * fades, lands, saves and changes the scene.
 */
#include "modules/Gizmoro/gui/BackButton.h"

#include "engine/core/Fields.h"
#include "engine/scene/World.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/game/LevelStart.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/saves/WorldSaver.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

void BackButton::Fields(FieldVisitor& f) {
  f("menu", menu);
  f.Operation("OnClick", this, &BackButton::OnClick);
}

void BackButton::OnClick() {
  constexpr float kAfterBurst = 10;
  if (didClickBack_ || !menu->CanTakePhoto() || BlockExplosion::JustNow(kAfterBurst)) return;
  // Nothing sets it back, so a second click during the fade can't start a second routine.
  didClickBack_ = true;
  menu->Leave();
  StartRoutine(Leave());
}

Routine BackButton::Leave() {
  co_await Seconds(Toolkit::FadeQuad::Instance()->FadeOutLoading());
  // Saving waits until Land is through; without a LevelStart it follows the fade directly.
  if (Ref<LevelStart> start = engine::World::FindFirst<LevelStart>()) co_await start->Land();
  if (Ref<WorldSaver> saver = engine::World::FindFirst<WorldSaver>()) saver->SaveLast();
  Toolkit::Visit::GoTo("MenuScene");
}

}  // namespace Gizmoro
