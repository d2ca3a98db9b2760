/*
 * Small aids for working on the game: a build label, buttons that load tools, a body that follows
 * a finger and food that shrinks as liquid is taken from it. They share no state, and each sets
 * itself up in its own OnStart.
 */
#include "modules/Simmerly/debug/DeveloperAids.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void Version::OnStart() {
  StartGui();
  pos_ = {0, 10, static_cast<float>(Screen::Width()) - 10, 150};
}

void Version::OnGui() {
  GuiStyle style = Gui::Skin().label;
  style.alignment = TextAnchor::kUpperRight;
  style.normal.text = {0, 1, 1, 1};
  float scale = Gui::Scale();
  // The place is kept in screen pixels, so dividing by the scale cancels what the Gui multiplies.
  // On a screen 1080 wide at scale 2 the width is 1070 / 2 = 535.
  Gui::Label({pos_.x / scale, pos_.y / scale, pos_.width / scale, pos_.height / scale},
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
  // Lets go once the touch has ended or is no longer in the list, so that the next press can take
  // over.
  if (touch_ && (touch_->Ended() || std::ranges::find(touches, touch_.Target()) == touches.end()))
    touch_ = nullptr;
  if (!touch_) touch_ = RoradeVoriz::FilterTouch(touches, STTouchState::Press, {}, true);
}

void ForceToMouse::OnFrame() {
  constexpr float kDepth = 10;
  if (!touch_) return;
  const BodyHandle& body = Get<B2DBody>()->body;
  Vector2 at = B2D::GetPosition(body);
  // The impulse is as large as the gap to the finger and comes anew in each frame, so a distant
  // body is pulled harder.
  B2D::ApplyLinearImpulse(body, touch_->ScreenPositionAtDepth(kDepth).XY() - at, at);
}

void FoodGameObjectTest::Fields(FieldVisitor& f) {
  f("color", color), f("density", density), f("LiquidAmount", LiquidAmount);
}

void FoodGameObjectTest::OnStart() {
  // Size and amount at the start are the measure for all later shrinking, so repeated calls don't
  // compound.
  wholeScale_ = Owner().LocalScale();
  wholeAmount_ = LiquidAmount;
}

float FoodGameObjectTest::Liquidify(float strength) {
  const float taken = std::min(strength, LiquidAmount);
  if (taken <= 0) return 0;
  LiquidAmount -= taken;
  // With 2 at the start and 1.5 left, the scale is 0.75 of the whole. The shape is made anew
  // afterwards, as it has to follow the new scale.
  Owner().SetLocalScale(wholeScale_ * Clamp01(LiquidAmount / wholeAmount_));
  Get<B2DShape>()->Recreate();
  return taken;
}

}  // namespace Simmerly
