/*
 * Helps while the toy is being made: a label with the version and build, two buttons that load a
 * tool scene directly, and a body that can be pulled about by a finger. The first two draw through
 * the immediate GUI once they have started it; the last keeps one touch and pushes the body
 * towards it each frame.
 */
#include "modules/Simmerly/kitchen/DeveloperAids.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void Version::OnStart() {
  StartGui();
  // In pixels of the screen, ending 10 before its right edge.
  pos = {0, 10, static_cast<float>(Screen::Width()) - 10, 150};
}

void Version::OnGui() {
  GuiStyle style = Gui::Skin().label;
  style.alignment = TextAnchor::kUpperRight;
  style.normal.text = {0, 1, 1, 1};
  float scale = Gui::Scale();
  // The GUI has a scale of its own, so pixels are divided by it.
  Gui::Label({pos.x / scale, pos.y / scale, pos.width / scale, pos.height / scale},
             " Build " + version + ": " + build, &style);
}

void TestGui::OnStart() { StartGui(); }

void TestGui::OnGui() {
  const Ref<ToolLoader>& loader = ToolLoader::Instance();
  if (Gui::Button({0, 200, 100, 100}, "Chacracter Scene")) loader->Load(loader->CharacterViewScene);
  if (Gui::Button({100, 200, 100, 100}, "Cutting Board")) loader->Load(loader->CuttingBoardScene);
}

void ForceToMouse::OnStart() { RoradeVoriz::Instance()->AddTouchDelegate({this, &ForceToMouse::OnTouch}, 0); }

void ForceToMouse::OnTouch(const TouchList& touches) {
  // The old touch is let go first, so that a new press in the same update can take its place.
  if (touch && (touch->Ended() || std::ranges::find(touches, touch.Target()) == touches.end()))
    touch = nullptr;
  if (!touch) touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press, {}, true);
}

void ForceToMouse::OnFrame() {
  constexpr float kDepth = 10;
  if (!touch) return;
  const BodyHandle& body = Get<B2DBody>()->body;
  Vector2 at = B2D::GetPosition(body);
  // The push grows with the distance, and as an impulse it adds to the speed the body already has.
  B2D::ApplyLinearImpulse(body, touch->ScreenPositionAtDepth(kDepth).XY() - at, at);
}

}  // namespace Simmerly
