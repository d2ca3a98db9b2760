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
static constexpr Vector2 kHalf{0.95f, 0.52f};
static constexpr Color kBox{0.91f, 0.36f, 0.62f, 1};

KitchenToyDispenser::KitchenToyDispenser(KitchenFloor& floor) : floor_(floor) {
  for (int round = 0; round < 2; ++round)
    for (int shape = 0; shape <= static_cast<int>(ToyShapeEnum::Star); ++shape)
      toys_.push_back(std::make_unique<KitchenToy>(floor, static_cast<ToyShapeEnum>(shape)));
}

Vector2 KitchenToyDispenser::At() const { return {floor_.Room().x + 1.6f, -0.35f}; }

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
  return stock.empty() ? nullptr
                       : stock[static_cast<size_t>(Random::Range(0, static_cast<int>(stock.size())))];
}

void KitchenToyDispenser::ShootToy() {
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
  target_ = popped_ > 0 ? kWidest : isTouched_ ? kWidest * Clamp01(std::max(way.x * 0.4f, way.y * 0.6f)) : 0;
  const float before = lid_.value;
  lid_.Tick(target_, seconds, {160, 14});
  lid_.KeepWithin(0, 360, 0.3f);
  if (before > 20 && lid_.value <= 20) floor_.Play(KitchenSound::Lid, -5);
  if (IsOpen() && isTouched_ && sinceShot_ > kShootInterval) ShootToy();
}

void KitchenToyDispenser::Paint(Pictures::FlatPainter& painter) const {
  const Vector2 at = At(), hinge = at + Vector2(-kHalf.x, kHalf.y);
  const Color dark = Lerp(kBox, kInk, 0.25f);
  const float shake = sinceShot_ < 0.2f ? 0.06f * std::sin(sinceShot_ * 90) : 0.015f * std::sin(time_ * 2);
  painter.Box(at + Vector2(0, -kHalf.y - 0.1f), {kHalf.x + 0.3f, 0.1f}, 0.08f, {0.54f, 0.35f, 0.24f, 1});
  painter.Box(at + Vector2(0, kHalf.y - 0.05f), {kHalf.x - 0.08f, 0.14f}, 0.06f, kInk);
  const float turned = lid_.value * kPi / 180;
  if (turned > 0.3f) painter.Disc(at + Vector2(0.1f, kHalf.y), {0.55f, 0.2f}, kTongue);
  const Vector2 x = WayAt(turned), y(-x.y, x.x);
  painter.SetPlace([=](Vector2 p) { return hinge + x * p.x + y * p.y; });
  for (int i = 0; i < 5; ++i) {  // upper teeth
    const float tooth = 0.25f + 0.35f * static_cast<float>(i);
    painter.Triangle({tooth, 0.04f}, {tooth + 0.24f, 0.04f}, {tooth + 0.12f, -0.2f}, kWhite);
  }
  painter.Box({kHalf.x, 0.22f}, {kHalf.x + 0.05f, 0.22f}, 0.16f, dark);
  painter.Box({kHalf.x - 0.05f, 0.24f}, {kHalf.x, 0.2f}, 0.15f, kBox);
  const float open = std::fmod(time_, 3.7f) < 0.12f ? 0.1f : 1;
  for (float side : {0.6f, 1.3f}) {
    painter.Disc({side, 0.5f}, {0.3f, 0.3f}, kBox);
    PaintEye(painter, {side, 0.54f}, 0.23f,
             isTouched_ ? (finger_ - at).Normalized() : WayAt(time_ * 0.7f) * 0.7f, open);
  }
  painter.SetPlace({});
  painter.Box(at + Vector2(shake, 0), kHalf, 0.14f, dark);
  painter.Box(at + Vector2(shake - 0.06f, 0), kHalf - Vector2(0.08f, 0), 0.13f, kBox);
  for (float side : {-0.6f, 0.5f}) painter.Box(at + Vector2(side + shake, 0), {0.09f, kHalf.y}, 0.02f, kGold);
  painter.Disc(at + Vector2(shake - 0.05f, 0.1f), {0.17f, 0.17f}, kGold);
  painter.Disc(at + Vector2(shake - 0.05f, 0.07f), {0.06f, 0.08f}, kInk, 0, 10);
}

// --- Drawers

static constexpr Vector2 kDrawerHalf{1.32f, 0.46f};

void KitchenDrawer::Toggle() {
  isOpen_ = !isOpen_;
  floor_.Play(KitchenSound::Drawer, isOpen_ ? 3 : -2);
  if (!isOpen_) return;
  if (KitchenToy* toy = stock_.TakeToy())
    toy->Appear({at_.x, floor_.Room().y + toy->Radius()},
                {Random::Range(-2.5f, 2.5f), Random::Range(11.0f, 14.0f)});
  floor_.Splash({at_.x, floor_.Room().y + 0.1f}, kFoam, 6, 3);
}

float KitchenDrawer::DistanceTo(Vector2 point) const {
  const Vector2 away = point - at_;
  return std::max(std::abs(away.x) - kDrawerHalf.x, std::abs(away.y) - kDrawerHalf.y);
}

void KitchenDrawer::OnLift(int, bool) { Toggle(); }

void KitchenDrawer::Tick(float seconds, Vector2 lookAt) {
  time_ += seconds;
  pressed_ = std::max(0.0f, pressed_ - seconds * 5);
  open_.Tick(isOpen_ ? 1 : 0, seconds, {180, 12});
  open_.KeepWithin(0, 2);
  look_ += ((lookAt - at_).Normalized() - look_) * Ease(6, seconds);
}

// It comes towards the child: larger and lower. Somebody lives in the gap.
void KitchenDrawer::Paint(Pictures::FlatPainter& painter) const {
  static constexpr Color kDark{0.07f, 0.2f, 0.24f, 1}, kFront{0.18f, 0.56f, 0.59f, 1},
      kShade{0.11f, 0.39f, 0.43f, 1};
  painter.Box(at_, kDrawerHalf + Vector2(0.05f, 0.05f), 0.16f, kDark);
  const float blink = std::fmod(time_ + at_.x, 2.9f) < 0.12f ? 0.1f : 1;
  if (open_.value > 0.2f)
    for (float side : {-0.24f, 0.24f})
      PaintEye(painter, at_ + Vector2(side, kDrawerHalf.y - 0.44f + 0.26f * open_.value), 0.17f, look_,
               blink);
  const float size = 1 + 0.07f * open_.value - 0.04f * pressed_;
  const Vector2 front = at_ - Vector2(0, 0.5f * open_.value), half = kDrawerHalf * size;
  painter.Box(front, half, 0.16f, kShade);
  painter.Box(front + Vector2(-0.05f, 0.05f), half - Vector2(0.06f, 0.06f), 0.14f, kFront);
  painter.Box(front + Vector2(0, 0.02f), Vector2(0.42f, 0.09f) * size, 0.08f, {0.79f, 0.56f, 0.12f, 1});
  painter.Box(front + Vector2(0, 0.05f), Vector2(0.42f, 0.08f) * size, 0.07f, kGold);
}

}  // namespace Creakhall
