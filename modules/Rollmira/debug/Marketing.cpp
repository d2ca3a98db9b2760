/*
 * Sets guests or food alone before a green background and plays chosen reactions of the active
 * guest. SetRenderChroma moves the wanted objects to a layer of their own, lets the main camera
 * draw just that layer, and keeps the former settings in `before` until End puts them back.
 * DrawPanel edits the wished reactions in place and reaches TriggerAnimation and
 * TriggerPlateReaction through After, which waits, hides the overlay and then plays.
 */
#include "modules/Rollmira/debug/Marketing.h"

#include "engine/device/Quality.h"
#include "engine/gui/Gui.h"
#include "framework/debug/overlay/DevUI.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/debug/Choose.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Rollmira::Marketing {

enum class CharacterFoodPhysicallReaction { None = -1, Spicy };

struct Before {
  std::vector<std::pair<Ref<SceneObject>, int>> layers;
  uint32_t cullingMask = 0;
  Color background;
  int antiAliasing = 0;
};

static Toolkit::PerVisit<Chroma> renderChroma;
static Toolkit::PerVisit<Before> before;
static Toolkit::PerVisit<CharacterFoodNormalReaction> normalReaction{CharacterFoodNormalReaction::Hate};
static Toolkit::PerVisit<CharacterFoodPhysicallReaction> physicalReaction{
    CharacterFoodPhysicallReaction::None};
static Toolkit::PerVisit<CharacterPlateReaction> plateReaction{CharacterPlateReaction::None};

// --- Before green

static constexpr int kAlone = 31;

static void SetAlone(SceneObject& object) {
  // A second entry for the same object would hold 31 as its former layer, and End, going through
  // in order, would leave it there.
  if (object.Layer() == kAlone) return;  // with the food that it lies on
  before->layers.emplace_back(&object, object.Layer());
  object.SetLayer(kAlone);
  for (SceneObject* child : object.Children()) SetAlone(*child);
}

static void End(Camera& camera) {
  for (const auto& [object, layer] : before->layers)
    if (object) object->SetLayer(layer);
  camera.cullingMask = before->cullingMask;
  camera.backgroundColor = before->background;
  Quality::Current().antiAliasing = before->antiAliasing;
}

void SetRenderChroma(Chroma chromaValue) {
  if (renderChroma == chromaValue) return;
  Camera& camera = *TheGame().cameraManager->mainCamera;
  // Has to run before the new Before is taken: from Character to Food, the green background and
  // the mask of layer 31 would otherwise be kept as the originals.
  if (renderChroma != Chroma::None) End(camera);
  renderChroma = chromaValue;
  if (chromaValue == Chroma::None) return;
  // The exchange keeps the antialiasing and turns it off in one step; smoothed edges would mix
  // with the green.
  before = Before{
      {}, camera.cullingMask, camera.backgroundColor, std::exchange(Quality::Current().antiAliasing, 0)};
  camera.cullingMask = Layer::Mask(kAlone);
  camera.backgroundColor = {0, 1, 0, 1};
  if (chromaValue == Chroma::Character) {
    // The lists are walked once, so guests or food that come later keep their own layer.
    for (const Ref<Character>& guest : TheGame().characterManager->GetCharacters()) SetAlone(guest->Owner());
  } else {
    for (const Ref<Food>& food : TheGame().foodManager->sceneFoods) SetAlone(food->Owner());
    for (const Ref<PlatingFood>& food : TheGame().foodManager->platingFoods) SetAlone(food->Owner());
  }
}

// --- Reactions

static CharacterAnimator& Guest() {
  return TheGame().characterManager->GetActiveCharacter()->characterAnimator;
}

void TriggerAnimation() {
  constexpr float kChew = 1;
  // A second press within the second drops the pending call, so ChewCompleted comes one second
  // after the last press.
  TheGame().CancelCalls("Chew");
  Guest().TriggerAnimation(normalReaction, physicalReaction == CharacterFoodPhysicallReaction::Spicy);
  TheGame().CallAfter(
      kChew, [] { Guest().ChewCompleted(); }, "Chew");
}

void TriggerPlateReaction() {
  TheGame().CancelCalls("Chew");
  Guest().TriggerPlateAnimation(plateReaction);
}

// The overlay is gone by then.
static void After(float seconds, void (*react)()) {
  // Both reactions share this name, so the latest request replaces one that still waits.
  TheGame().CancelCalls("Marketing");
  TheGame().CallAfter(
      seconds,
      [react] {
        MirelDebug::DevUI::Instance()->Hide();
        react();
      },
      "Marketing");
}

void DrawPanel() {
  Chroma chroma = renderChroma;
  Choose("Toggle Chroma", chroma);
  SetRenderChroma(chroma);
  Choose("Food reaction", *normalReaction);
  Choose("Super Reaction", *physicalReaction);
  if (Gui::Button("Food Anim")) After(0.1f, &TriggerAnimation);
  CharacterPlateReaction plate = plateReaction;
  Choose("Plate React", *plateReaction);
  if (plateReaction != plate) After(0.5f, &TriggerPlateReaction);
}

}  // namespace Rollmira::Marketing
