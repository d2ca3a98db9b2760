/*
 * Fills one place in the waiting room with its animal and turns a short touch on it into the way
 * to the next scene. SpawnMyAnimal picks the sick or healed look by the owner's name and derives
 * the touch area from its collider; SendAway empties the place again. The touch methods add up how
 * far a finger moves and start GoToHealScene after a tap. Game_Controller's static flags are
 * shared by all places, so one chosen animal blocks the others.
 */
#include "modules/Critterdoc/rooms/CharacterSelect_Character.h"

#include <algorithm>

#include "engine/physics2d/Colliders2D.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/touch/ViewPlane.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Critterdoc {

void CharacterSelect_Character::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("forceHealedAnimation", forceHealedAnimation), f("forceEatScene", forceEatScene);
}

bool CharacterSelect_Character::IsHealed() {
  // emplace adds a name as not healed if it is new and otherwise finds the old entry, so asking
  // also enters the animal in the map. The reference makes a forced healing last there.
  bool& healed = Game_Controller::HealedAnimal->emplace(OwnerName(), false).first->second;
  healed = healed || forceHealedAnimation;
  return healed;
}

void CharacterSelect_Character::SpawnMyAnimal() {
  // A filled place stays as it is; another look needs SendAway first.
  if (animal_) return;
  const char* folder = IsHealed() ? "HealedAnimals/" : "SickAnimals/";
  Ref<SceneObject> look = Toolkit::Visit::Load<SceneObject>(folder + OwnerName() + ".template");
  // Without a look animal_ stays empty, and Ignores turns touches away.
  if (!look) return;
  animal_ = Instantiate(look, &Owner());
  FitTouchArea();
  AnimalAnimationHelpers = animal_->GetAllBelow<SpriteAnimsHelper>();
  PlayAll("Idle");
}

void CharacterSelect_Character::SendAway() {
  DestroyNow(animal_);
  animal_ = nullptr;
  AnimalAnimationHelpers.clear();
  busy_ = false;
}

void CharacterSelect_Character::PlayAll(const char* name) {
  for (const Ref<SpriteAnimsHelper>& helper : AnimalAnimationHelpers) helper->Play(name);
}

// The look brings a collider that says where it can be touched.
void CharacterSelect_Character::FitTouchArea() {
  // FitTouchArea reads the new animal's scale, so animal_ must be set before it is called.
  Ref<Collider2D> area = animal_->GetBelow<Collider2D>();
  float z = Owner().Position().z, scale = animal_->LossyScale().x;
  TouchPosTest = TouchTest::kProximity;
  TestDistSqr = 1;
  if (!area) return;
  offset_ = area->Offset();
  if (Ref<CircleCollider2D> circle = area.As<CircleCollider2D>()) {
    // The proximity test compares squares: a radius that makes 80 pixels gives 6400.
    float radius = PixelsOf(circle->Radius() * scale, z);
    TestDistSqr = radius * radius;
  } else if (Ref<BoxCollider2D> box = area.As<BoxCollider2D>()) {
    TouchPosTest = TouchTest::kBox;
    // Half the width and height, measured from the middle.
    TestSize = {PixelsOf(box->Size().x / 2 * scale, z), PixelsOf(box->Size().y / 2 * scale, z)};
  } else {
    // Other shapes are tested by the collider itself, so it must outlive this method; circle and
    // box are destroyed once measured.
    TouchPosTest = TouchTest::kCollider2D;
    TestCollider = area;
    return;
  }
  Destroy(area);
}

void CharacterSelect_Character::MyTouchTest(VTouch& touch) {
  // Worked out at each test, since the place moves on the screen with the rooms.
  TestPos = ScreenPoint((animal_ ? *animal_ : Owner()).TransformPoint(offset_));
  Touchable_Abstract::MyTouchTest(touch);
}

bool CharacterSelect_Character::Ignores() const {
  return Game_Controller::characterWasSelected || Game_Controller::gameIsDone || busy_ || !animal_;
}

void CharacterSelect_Character::OnTouchBegin(const VTouch&) {
  if (!Ignores()) movedAmount_ = 0;
}
void CharacterSelect_Character::OnTouchMove(const VTouch& touch) {
  // On a large screen a finger that only taps moves more pixels.
  if (!Ignores()) movedAmount_ += std::min(touch.deltaPosition.Length(), touch.Way());
}
// A longer way slides the rooms.
void CharacterSelect_Character::OnTouchFinish(const VTouch& touch) {
  constexpr float kTap = 20;
  // The sum counts the whole path, not the distance from the start: 12 pixels out and 12 back make
  // 24 and are no tap. A touch that finishes in another phase than kEnded chooses nothing.
  if (!Ignores() && movedAmount_ < kTap && touch.phase == TouchPhase::kEnded) StartRoutine(GoToHealScene());
}

Routine CharacterSelect_Character::GoToHealScene() {
  using Transition = GUI_Controller::TransitionType;
  // From here on Ignores holds, so a second tap during the wait can't start this routine again.
  busy_ = true;
  Game_Controller::SelectedCharacter = OwnerName();
  PlayAll("Select");
  Game_Controller::characterWasSelected = true;
  co_await Seconds(1);
  if (forceEatScene)
    GUI_Controller::SwitchScene("_Feeding", Transition::Stars);
  else
    GUI_Controller::SwitchScene("_Heal_" + OwnerName(), Transition::Curtain);
}

}  // namespace Critterdoc
