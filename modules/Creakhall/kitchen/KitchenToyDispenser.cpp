/*
 * Makes its whole stock of toys once, then hides them and shows them again. Tick moves the toys,
 * turns a drag or a recent tap into the angle the lid's spring strives for, and shoots while the
 * lid is held open. ShootToy gets its toy from TakeToy, which may first clear away a neglected
 * one, and throws it from the mouth.
 */
#include "modules/Creakhall/kitchen/KitchenToyDispenser.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "modules/Creakhall/saves/Achievements.h"

using namespace engine;

namespace Creakhall {

static constexpr size_t kMostToysInScene = 12;
static constexpr float kShootInterval = 0.22f, kWidest = 66, kIdle = 3;
static constexpr Vector2 kHalf{1.45f, 0.95f};

KitchenToyDispenser::KitchenToyDispenser(KitchenFloor& floor) : floor_(floor) {
  // Two of each shape, so 24 toys for at most 12 places. The count ends at Star, so a shape added
  // after it would get no toy.
  for (int round = 0; round < 2; ++round)
    for (int shape = 0; shape <= static_cast<int>(ToyShapeEnum::Star); ++shape)
      toys_.push_back(std::make_unique<KitchenToy>(floor, static_cast<ToyShapeEnum>(shape)));
}

Vector2 KitchenToyDispenser::At() const { return {floor_.Room().x + 1.9f, -1.25f}; }

// --- The stock

KitchenToy* KitchenToyDispenser::TakeToy() {
  std::vector<KitchenToy*> stock, idle;
  size_t inScene = 0;
  for (const auto& toy : toys_) {
    if (toy->IsInStock()) stock.push_back(toy.get());
    if (toy->IsThere()) ++inScene;
    if (toy->IsThere() && toy->IdleTime() > kIdle) idle.push_back(toy.get());
  }
  if (inScene >= kMostToysInScene) {  // the one that nobody has touched for the longest time makes room
    auto oldest = std::max_element(idle.begin(), idle.end(), [](const KitchenToy* a, const KitchenToy* b) {
      return a->IdleTime() < b->IdleTime();
    });
    if (oldest == idle.end()) return nullptr;
    floor_.Splash((*oldest)->At(), (*oldest)->GetColor(), 8, 2);
    (*oldest)->Vanish();
  }
  // The stock was listed before the idle toy vanished, so that one cannot come straight back out
  // in the same call.
  return stock.empty() ? nullptr
                       : stock[static_cast<size_t>(Random::Range(0, static_cast<int>(stock.size())))];
}

void KitchenToyDispenser::ShootToy() {
  // Set back even if the box turns out to be empty, so that the empty sound keeps the same pace as
  // the shots.
  sinceShot_ = 0;
  KitchenToy* toy = TakeToy();
  const Vector2 mouth = At() + Vector2(0.2f, kHalf.y + 0.2f);
  if (!toy) {
    floor_.Splash(mouth, kFoam, 8, 3);
    return floor_.Play(KitchenSound::Empty);
  }
  toy->Appear(mouth, {Random::Range(5.0f, 13.0f), Random::Range(6.0f, 11.0f)});
  B2D::SetAngularVelocity(toy->Body(), Random::Range(-12.0f, 12.0f));
  Achievements::SetAchievementCompleted(Achievements::AchievementsList::toySpitt);
  floor_.Play(KitchenSound::Shoot, static_cast<float>(Random::Range(-2, 4)));
  Log::Info("[Kitchen] A toy flies out of the box");
}

// --- The lid

float KitchenToyDispenser::DistanceTo(Vector2 point) const {
  const Vector2 away = point - At() - Vector2(0, 0.3f);
  // Distance to a box, by the worse of the two axes, and negative inside: 2.45 to the right of the
  // middle gives 1.
  return std::max(std::abs(away.x) - kHalf.x, std::abs(away.y) - kHalf.y - 0.4f);
}
void KitchenToyDispenser::OnPress(int, Vector2 at) {
  from_ = finger_ = at;
  isTouched_ = true;
  lid_.Push(60);
  floor_.Play(KitchenSound::Lid);
}
void KitchenToyDispenser::OnMove(int, Vector2 at) { finger_ = at; }
void KitchenToyDispenser::OnLift(int, bool tapped) {
  isTouched_ = false;
  if (!tapped) return;
  popped_ = 0.3f;
  ShootToy();
}

void KitchenToyDispenser::Tick(float seconds) {
  time_ += seconds;
  sinceShot_ += seconds;
  popped_ = std::max(0.0f, popped_ - seconds);
  for (const auto& toy : toys_) toy->Tick(seconds);
  const Vector2 way = finger_ - from_;
  // Right or up opens it, whichever pulls more: 1 unit up gives 0.6 of 66, about 40 degrees. A tap
  // asks for the full width for 0.3 seconds.
  target_ = popped_ > 0 ? kWidest : isTouched_ ? kWidest * Clamp01(std::max(way.x * 0.4f, way.y * 0.6f)) : 0;
  const float before = lid_.value;
  lid_.Tick(target_, seconds, {160, 14});
  lid_.KeepWithin(0, 360, 0.3f);
  if (before > 20 && lid_.value <= 20) floor_.Play(KitchenSound::Lid, -5);
  // A tap clears isTouched_, so the lid swinging open after it does not shoot a second toy.
  if (IsOpen() && isTouched_ && sinceShot_ > kShootInterval) ShootToy();
}

}  // namespace Creakhall
