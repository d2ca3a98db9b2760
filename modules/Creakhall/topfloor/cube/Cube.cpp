#include "modules/Creakhall/topfloor/cube/Cube.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

static constexpr float kOwn = AudioManager::kOwnVolume;
static float Note(float note) { return Utils::ComputeNotePitch(note); }
static void Shake(float radius) {
  if (const Ref<CameraController>& camera = TopFloor::Here().cameraController)
    camera->ScreenShake(0.3f, 50, radius);
}

// --- The cube

void TopFloorCube::Fields(FieldVisitor& f) {
  TopFloorMagicObject::Fields(f);
  f("graphicsPivot", graphicsPivot), f("inflateCube", inflateCube), f("jumpCube", jumpCube);
  f("unfoldCube", unfoldCube), f("rythmCube", rythmCube);
  f("knockCube", knockCube), f("endingSequence", endingSequence);
}

void TopFloorCube::Init() {
  for (TopFloorCubePuzzle* puzzle : {&inflateCube, &jumpCube, &unfoldCube, &rythmCube, &knockCube})
    InitSubComponent(*puzzle);
  InitSubComponent(endingSequence);
}

void TopFloorCube::OnShowMagicObject() {
  TopFloorMagicObject::OnShowMagicObject();
  graphicsPivot->SetActive(true);
}

void TopFloorCube::OnHideMagicObject() {
  TopFloorMagicObject::OnHideMagicObject();
  TopFloor::Here().cubeFoodManager->ResetObjects();
}

// --- Its puzzles

void TopFloorCubePuzzle::OnActivated() {
  magicObject->graphicsPivot->SetActive(false);
  puzzleBase->Owner().SetActive(true);
  puzzleBase->OnActivated();
}

void TopFloorCubePuzzle::ActiveTick() {
  puzzleBase->ActiveTick();
  if (puzzleBase->IsCompleted()) Complete();
}

void TopFloorCubePuzzle::OnCompleted() {
  puzzleBase->Owner().SetActive(false);
  puzzleBase->OnCompleted();
}

void TopFloorCubePuzzle::OnResetMagicObject() {
  puzzleBase->Owner().SetActive(false);
  puzzleBase->ResetPuzzle();
}

// The last of them stays on the table until it is carried away.
void TopFloorCubeEndingSequence::OnActivated() {
  TopFloor::Here().cube->knockCube.puzzleBase->Owner().SetActive(true);
  TopFloor::Here().cubeFoodManager->PutFoodOnPlates();
  TopFloorEndingSequenciableSubComponent::OnActivated();
}

void TopFloorCubePuzzleBase::PlayConfettiAt(const Vector3& place) {
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->confettiBurst, place);
  AudioManager::PlayEffect(CubeSound(&Fx::confettiEffect), place);
}

bool TopFloorCubePuzzleBase::IsNear(const STTouch& touch, const Vector3& place, float radius) {
  return Distance(TouchAtZ(touch, place.z), place) < radius;
}

// --- Pump it up

void TopFloorInflateCube::OnActivated() {
  level_ = atMost_ = 0;
  size_ = 1;
  sinceTap_ = 10;
  burst_ = -1;
  touch_ = nullptr;
  graphicsPivot->SetLocalScale(1);
}

void TopFloorInflateCube::OnTouchStart(STTouch& touch) {
  if (touch_ || touch.Used || burst_ >= 0 ||
      !IsNear(touch, graphicsPivot->Position() + Vector3(0, size_ * 0.8f, 0), 1.2f + size_))
    return;
  touch.Used = true;
  touch_ = &touch;
  sinceTap_ = 0;
  level_ += 1;
  const float pitch = Note(level_);
  AudioManager::PlayEffect(CubeSound(&Fx::inflateCube_inflateEffect), &touch, kOwn, pitch);
}

void TopFloorInflateCube::OnTouchEnd(STTouch& touch) {
  if (touch_ == &touch) touch_ = nullptr;
}

void TopFloorInflateCube::ActiveTick() {
  const float seconds = Time::DeltaTime();
  sinceTap_ += seconds;
  if (burst_ >= 0) {
    burst_ += seconds;
    return graphicsPivot->SetLocalScale(
        size_ * (burst_ < 0.1f ? 1 + 4 * burst_ : std::max(0.0f, 1.4f - 8 * (burst_ - 0.1f))));
  }
  if (touch_ && touch_->IsOutsideTapMovementThreshold()) {
    const float pull =
        Clamp01((TouchAtZ(*touch_, graphicsPivot->Position().z).y - graphicsPivot->Position().y) / 4);
    squeakSource_ = AudioManager::PlayLoop(CubeSound(&Fx::inflateCube_squeekLoop), squeakSource_, &*touch_, 1,
                                           Note(10 * pull - 5));
  }
  if (!touch_ && sinceTap_ > 0.9f && level_ > 0) {
    level_ = std::max(0.0f, level_ - 2.2f * seconds);
    deflateSource_ = AudioManager::PlayLoop(CubeSound(&Fx::inflateCube_deflateLoop), deflateSource_, 0.0f,
                                            0.7f, Note(level_ - 4));
  }
  size_ = Lerp(size_, 1 + 0.16f * std::min(level_, kLevels + 2.0f), 12 * seconds);
  const float bounce = tap_(sinceTap_), full = Clamp01((level_ - kLevels + 2) / 2),
              tremble = 0.03f * full * std::sin(static_cast<float>(Time::Now()) * 60);
  graphicsPivot->SetLocalScale(
      {size_ * (1 - bounce + tremble), size_ * (1 + bounce - tremble), size_ * (1 - bounce + tremble)});
  if (level_ < kLevels) return;
  burst_ = 0;
  AudioManager::PlayEffect(CubeSound(&Fx::inflateCube_explodeEffect));
  PlayConfettiAt(graphicsPivot->Position() + Vector3(0, 1, 0));
  Shake(0.3f);
  TopFloor::Here().travellersManager->ReactionObject();
}

// --- Make it jump

void TopFloorJumpCube::OnActivated() {
  hitPoints_ = 100;
  height_ = 2;
  speed_ = 7;
  held_ = hang_ = tilt_ = 0;
  sinceLanding_ = 10;
  touch_ = nullptr;
  for (const Ref<SceneObject>& crack : cracks) crack->SetActive(false);
}

void TopFloorJumpCube::OnTouchStart(STTouch& touch) {
  const Vector3 middle = body->Position() + Vector3(0, 0.7f, 0);
  if (touch_ || touch.Used || hitPoints_ <= 0 || !IsNear(touch, middle, 1.7f)) return;
  touch.Used = true;
  touch_ = &touch;
  held_ = 0;
  if (IsInAir()) {
    hang_ = 0.22f;
    speed_ = 0;
  }
  AudioManager::PlayEffect(CubeSound(&Fx::jumpCube_tapEffect), &touch, kOwn, Note(2 * height_));
}

void TopFloorJumpCube::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  touch_ = nullptr;
  if (!IsInAir()) Jump(9 + 7 * Clamp01(held_ / 0.8f));
}

void TopFloorJumpCube::Jump(float speed) {
  speed_ = speed;
  height_ = 0.02f;
  tilt_ = Random::Range(-1.0f, 1.0f);
  AudioManager::PlayEffect(CubeSound(&Fx::jumpCube_jumpEffect), 0.0f, kOwn, Note(speed - 10));
}

// The faster it comes down, the more it cracks.
void TopFloorJumpCube::Land() {
  const float hard = -speed_;
  height_ = speed_ = 0;
  sinceLanding_ = 0;
  hitPoints_ -= std::max(0.0f, hard - 5) * 1.9f;
  AudioManager::PlayEffect(CubeSound(&Fx::jumpCube_crashEffect), 0.0f, Clamp01(0.3f + hard / 20));
  Shake(0.012f * hard);
  for (size_t i = 0; i < cracks.size(); ++i)
    cracks[i]->SetActive(hitPoints_ <
                         100 * (1 - static_cast<float>(i + 1) / static_cast<float>(cracks.size() + 1)));
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->knockParticles, body->Position());
  if (hitPoints_ <= 0) PlayConfettiAt(body->Position() + Vector3(0, 0.8f, 0));
}

void TopFloorJumpCube::ActiveTick() {
  const float seconds = std::min(Time::DeltaTime(), 1 / 20.0f);
  sinceLanding_ += seconds;
  float squash = landing_(sinceLanding_);
  if (IsInAir()) {
    if (hang_ > 0 && (hang_ -= seconds) <= 0) {
      Jump(11);
      height_ = std::max(height_, 0.02f + body->LocalPosition().y);
    }
    if (hang_ <= 0) {
      speed_ -= 26 * seconds;
      height_ += speed_ * seconds;
      squash = Clamp(speed_ * 0.012f, -0.15f, 0.15f);
    }
    if (height_ <= 0) Land();
  } else if (touch_) {
    held_ += seconds;
    squash = -0.45f * SmoothStep(0, 0.8f, held_) - 0.08f;
    holdSource_ = AudioManager::PlayLoop(CubeSound(&Fx::inflateCube_squeekLoop), holdSource_, 0.0f, 0.6f,
                                         Note(8 * Clamp01(held_) - 6));
  }
  body->SetLocalPosition({0, height_, 0});
  body->SetLocalScale({1 - 0.6f * squash, 1 + squash, 1 - 0.6f * squash});
  body->SetLocalEulerAngles(
      {0, IsInAir() ? 9 * tilt_ * height_ : 0, IsInAir() ? 9 * tilt_ * std::sin(height_) : 0});
}

}  // namespace Creakhall
