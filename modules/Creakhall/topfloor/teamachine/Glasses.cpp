#include "modules/Creakhall/topfloor/teamachine/Glasses.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouchState;
using Fx = Creakhall::TopFloorTeaMachineSoundFx;

namespace Creakhall {

// --- One glass

void TopFloorGlass::Fields(FieldVisitor& f) {
  f("drinkingSequence", drinkingSequence), f("flipPivot", flipPivot), f("liquid", liquid);
  f("maxFills", maxFills), f("notePitch", notePitch), f("radius", radius);
}

void TopFloorGlass::Setup() { ShowLiquid(0); }

void TopFloorGlass::Reset() {
  drinkingSequence.Reset();
  touch_ = nullptr;
  plate_ = nullptr;
  fills_ = 0;
  isUpsideDown_ = true;
  served_ = false;
  flip_ = level_ = lift_ = 0;
  flyTime_ = -1;
  velocity_ = {};
  Owner().SetRotation({});
}

void TopFloorGlass::Appear(const Vector3& from, const Vector3& to) {
  Owner().SetActive(true);
  from_ = from;
  to_ = to;
  flyTime_ = 0;
  Owner().SetPosition(from);
}

void TopFloorGlass::PutOn(const TopFloorPlate& plate) {
  flyTime_ = -1;
  Owner().SetPosition(plate.Owner().Position() + Vector3(0, 0.1f, 0));
}

void TopFloorGlass::Play(AudioManager::Effect (*effect)()) {
  AudioManager::PlayEffect(effect(), Owner().Position(), AudioManager::kOwnVolume,
                           Utils::ComputeNotePitch(static_cast<float>(notePitch)));
}

void TopFloorGlass::OnTouchStart(STTouch& touch) {
  touch.Used = true;
  touch_ = &touch;
  plate_ = nullptr;
  grabbedAt_ = Owner().Position() - touch.ScreenPositionOnPlane(Plane({0, 1, 0}, Owner().Position()));
  if (std::exchange(isUpsideDown_, false))
    Play([] { return TeaMachineSound(&Fx::pouring_glassesFlipEffect); });
  else
    Play([] { return TeaMachineSound(&Fx::pouring_glassesTouchPressEffect); });
}

void TopFloorGlass::DropGlass() {
  const Ref<STTouch> touch = std::exchange(touch_, nullptr);
  if (!touch) return;
  if (IsFilled())
    plate_ = TopFloor::Here().glassManager->FreePlateAt(
        Owner().Position(), touch->ScreenPositionOnPlane(Plane({0, 1, 0}, TopFloor::Table().Position())));
  Play([] { return TeaMachineSound(&Fx::pouring_glassesTouchReleaseEffect); });
}

void TopFloorGlass::Fill() {
  if (IsUpsideDown() || IsFilled() || sinceFill_ < 0.3f) return;
  ++fills_;
  sinceFill_ = 0;
  TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->teaMachineParticles.waterFillParticles,
                               Owner().Position() + Vector3(0, 0.8f, 0));
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_glassesLiquidFillEffect), Owner().Position(),
                           AudioManager::kOwnVolume,
                           Utils::ComputeNotePitch(static_cast<float>(notePitch + 2 * fills_)));
}

void TopFloorGlass::Tick() {
  const float seconds = Time::DeltaTime();
  sinceFill_ += seconds;
  flip_ = MoveTowards(flip_, isUpsideDown_ ? 0 : 1, 3 * seconds);
  flipPivot->SetLocalRotation(Quaternion::Euler(180 * (1 - SmoothStep(0, 1, flip_)), 0, 0));
  flipPivot->SetLocalPosition({0, 0.45f + flipHeight_(flip_), 0});
  if (drinkingSequence.IsEating()) fills_ = std::max(0, fills_ - 1);
  ShowLiquid(seconds);
  if (served_) return;  // the meal moves it
  if (flyTime_ >= 0)
    Fly();
  else
    Slide(seconds);
}

void TopFloorGlass::Fly() {
  const float before = std::exchange(flyTime_, flyTime_ + Time::DeltaTime());
  const float share = Clamp01(flyTime_ / 0.9f);
  Owner().SetPosition(Lerp(from_, to_, share) + Vector3(0, flyHeight_(flyTime_), 0));
  Owner().SetRotation(Quaternion::Euler(720 * (1 - share), 0, 0));
  if (before < 0.9f && flyTime_ >= 0.9f) Play([] { return TeaMachineSound(&Fx::pouring_glassesHitEffect); });
  if (flyTime_ > flyHeight_.Duration()) flyTime_ = -1;
}

void TopFloorGlass::Slide(float seconds) {
  const TopFloorGlassManager& manager = *TopFloor::Here().glassManager;
  Vector3 place = Owner().Position();
  if (touch_) {
    const Vector3 target =
        touch_->ScreenPositionOnPlane(Plane({0, 1, 0}, {0, TopFloor::Table().Position().y + lift_, 0})) +
        grabbedAt_;
    velocity_ = (target - place) * 14;
  } else {
    velocity_ = plate_ ? (plate_->Owner().Position() - place) * 9 : Lerp(velocity_, Vector3(), 10 * seconds);
  }
  lift_ = Lerp(lift_, touch_ ? 0.3f : 0, 14 * seconds);
  place = manager.ClampGlassPosition(
      *this, place + Vector3(velocity_.x, 0, velocity_.z) * std::min(seconds, 1 / 30.0f));
  const Vector3 table{place.x, TopFloor::Table().Position().y + 0.02f, place.z};
  place.y = TopFloor::Here().plateManager->GetPlateAt(table, 0).y + lift_;
  Owner().SetPosition(place);
  Owner().SetRotation(
      Quaternion::Euler(Clamp(velocity_.z * 2, -18.0f, 18.0f), 0, Clamp(-velocity_.x * 2, -18.0f, 18.0f)));
}

void TopFloorGlass::ShowLiquid(float seconds) {
  level_ = Lerp(level_, Clamp01(static_cast<float>(fills_) / static_cast<float>(maxFills)), 8 * seconds);
  liquid->SetActive(level_ > 0.02f);
  const float wider = 0.82f + 0.18f * level_;
  liquid->SetLocalScale({wider, level_, wider});
}

// --- All of them

void TopFloorGlassManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorGlassManager::OnTouch},
                                                     STTouchPriority::PLAYER + 2);
}

void TopFloorGlassManager::HideGlasses() {
  for (const Ref<TopFloorGlass>& glass : glasses) {
    glass->Reset();
    glass->Owner().SetActive(false);
  }
}

// Before the plates, a place for each.
void TopFloorGlassManager::SpawnGlasses(const Vector3& from) {
  static constexpr Vector3 kPlaces[] = {{-2.3f, 0, -2.4f}, {2.3f, 0, -2.4f}, {3.9f, 0, -1.2f}};
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_glassesJumpOffTopOfMachineEffect));
  for (size_t i = 0; i < glasses.size(); ++i)
    glasses[i]->Appear(from, TopFloor::Table().Position() + kPlaces[i % 3] + Vector3(0, 0.02f, 0));
}

void TopFloorGlassManager::SetGlassesMoveble(bool movable) {
  movable_ = movable;
  if (movable) return;
  for (const Ref<TopFloorGlass>& glass : glasses) glass->DropGlass();
}

void TopFloorGlassManager::FillAllGlasses() {
  for (const Ref<TopFloorGlass>& glass : glasses) glass->FillCompletely();
}

bool TopFloorGlassManager::AreAllGlassesFilled() const {
  return std::ranges::all_of(glasses, [](const Ref<TopFloorGlass>& glass) { return glass->IsFilled(); });
}

Vector3 TopFloorGlassManager::GetGlassPosition() const {
  const auto empty = std::ranges::find_if(glasses, [](const auto& glass) { return !glass->IsFilled(); });
  return (empty == glasses.end() ? glasses.front() : *empty)->Owner().Position();
}

bool TopFloorGlassManager::FillGlassAt(const Vector3& place) {
  auto distance = [&](const Ref<TopFloorGlass>& glass) {
    return Utils::XZDistance(glass->Owner().Position(), place);
  };
  const Ref<TopFloorGlass>& nearest = *std::ranges::min_element(glasses, {}, distance);
  if (distance(nearest) > 0.95f || nearest->IsUpsideDown() || nearest->IsFilled()) return false;
  nearest->Fill();
  return true;
}

void TopFloorGlassManager::PutGlassesOnPlates() {
  const auto& plates = TopFloor::Here().plateManager->plates;
  for (size_t i = 0; i < std::min(plates.size(), glasses.size()); ++i) {
    glasses[i]->PutOn(*plates[i]);
    plates[i]->SetPlateObject(*glasses[i]);
  }
}

// Near the glass, or under the finger that brought it.
Ref<TopFloorPlate> TopFloorGlassManager::FreePlateAt(const Vector3& glass, const Vector3& finger) const {
  for (const Ref<TopFloorPlate>& plate : TopFloor::Here().plateManager->plates) {
    const Vector3 place = plate->Owner().Position();
    const bool taken = std::ranges::any_of(
        glasses, [&](const Ref<TopFloorGlass>& other) { return other->GetPlate() == plate; });
    if (!taken && std::min(Utils::XZDistance(place, glass), Utils::XZDistance(place, finger)) < 1.3f)
      return plate;
  }
  return nullptr;
}

Vector3 TopFloorGlassManager::ClampGlassPosition(const TopFloorGlass& moving, Vector3 position) const {
  auto pushOff = [&](const Vector3& other, float least) {
    const Vector3 away{position.x - other.x, 0, position.z - other.z};
    if (away.Length() < least) position += away.Normalized() * (least - away.Length());
  };
  for (const Ref<TopFloorGlass>& glass : glasses)
    if (&*glass != &moving) pushOff(glass->Owner().Position(), glass->radius + moving.radius);
  pushOff(TopFloor::Here().teaMachine->Owner().Position(), 1.5f);
  // An oval table.
  const Vector3 table = TopFloor::Table().Position(),
                out{(position.x - table.x) / 5.6f, 0, (position.z - table.z) / 4.2f};
  if (out.Length() <= 1) return position;
  const Vector3 edge = out.Normalized();
  return {table.x + edge.x * 5.6f, position.y, table.z + edge.z * 4.2f};
}

void TopFloorGlassManager::OnTouch(const Toolkit::TouchList& touches) {
  for (Toolkit::STTouch* touch : touches) {
    if (!movable_ || touch->State != STTouchState::Press || touch->Used) continue;
    for (const Ref<TopFloorGlass>& glass : glasses) {
      const Vector3 middle = glass->Owner().Position() + Vector3(0, 0.45f, 0);
      if (glass->GetTouch() || Utils::DistanceToRay(middle, touch->ToRay()) > 0.75f) continue;
      glass->OnTouchStart(*touch);
      break;
    }
  }
  for (const Ref<TopFloorGlass>& glass : glasses)
    if (glass->GetTouch() && glass->GetTouch()->Ended()) glass->DropGlass();
}

}  // namespace Creakhall
