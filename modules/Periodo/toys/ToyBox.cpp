#include "modules/Periodo/toys/ToyBox.h"

#include <cmath>

#include "engine/core/Random.h"

using namespace engine;

namespace Periodo {

static constexpr Vector2 kHalf{0.95f, 0.62f};
static constexpr float kShelf = -0.4f, kClick = 0.6f, kDeleteRange = 1.7f;

ToyBox::ToyBox(Toolkit::WorldHandle world) : world_(world) {
  for (const ToyTemplate& toy : ToyTemplates()) free_.push_back(&toy);
}

void ToyBox::Place(const Rect& room) {
  room_ = room;
  at_ = {room.x + 1.28f, kShelf + kHalf.y};
  opening_ = at_ + Vector2(0, kHalf.y + 0.2f);
}

bool ToyBox::IsNearOpening(Vector2 at) const { return Distance(at, opening_) < kDeleteRange; }
bool ToyBox::Contains(Vector2 at) const {
  return std::abs(at.x - at_.x) < kHalf.x + 0.2f && std::abs(at.y - at_.y - 0.2f) < kHalf.y + 0.4f;
}

ToyDrag& ToyBox::Take(size_t index, Vector2 at) {
  activeToys_.push_back(std::make_unique<ToyDrag>(world_, *free_[index], at));
  free_.erase(free_.begin() + static_cast<std::ptrdiff_t>(index));
  return *activeToys_.back();
}

void ToyBox::PlaceMagneticToy() {
  std::vector<size_t> magnetic;
  for (size_t i = 0; i < free_.size(); ++i)
    if (free_[i]->isMagnetic) magnetic.push_back(i);
  if (magnetic.empty()) return;
  const size_t chosen = magnetic[static_cast<size_t>(Random::Range(0, static_cast<int>(magnetic.size())))];
  Take(chosen, {Random::Value() < 0.5f ? room_.x + 3 : room_.XMax() - 3, room_.y + 1});
}

void ToyBox::ShotRandomToy(const AB2DBlob& blob, bool isShut) {
  const bool isBlocked = (blob.IsDragged() && IsNearOpening(blob.Center())) ||
                         std::any_of(held_.begin(), held_.end(),
                                     [&](const Held& held) { return IsNearOpening(held.toy->Place()); });
  if (isBlocked || click_ < kClick) return;
  click_ = 0;
  if (isShut || activeToys_.size() >= MaxToyAmmo) return;
  Take(static_cast<size_t>(Random::Range(0, static_cast<int>(free_.size()))), opening_)
      .Throw({Random::Range(2.5f, 6.5f), 8}, -5);
  picked_ = true;
}

// --- Fingers

bool ToyBox::Press(int finger, Vector2 at) {
  ToyDrag* nearest = nullptr;
  float away = 0.4f;
  for (const std::unique_ptr<ToyDrag>& toy : activeToys_) {
    const float distance = Distance(at, toy->Place()) - toy->Template().radius;
    if (distance < away && toy->CanBeTaken() && !toy->Draging()) {
      nearest = toy.get();
      away = distance;
    }
  }
  if (!nearest) return false;
  nearest->StartDrag(at);
  held_.push_back({finger, nearest});
  return true;
}

void ToyBox::Move(int finger, Vector2 to) {
  for (const Held& held : held_)
    if (held.finger == finger) held.toy->SetMouseTarget(to);
}

void ToyBox::Release(int finger) {
  std::erase_if(held_, [&](const Held& held) {
    if (held.finger != finger) return false;
    held.toy->StopDrag();
    if (held.toy->DestoyOnDrop) held.toy->FlyInto(opening_);
    return true;
  });
}

// --- Their lives

// The lighter one moves more.
void ToyBox::Attract(ToyDrag& toy, AB2DBlob& blob) {
  static constexpr float kNear = 6, kStrength = 0.9f;
  const Vector2 way = blob.Center() - toy.Place();
  if (way.Length() > kNear) return;
  const Vector2 pull = way.Normalized() * (kStrength / (blob.Mass() + toy.Mass()));
  toy.Push(pull * blob.Mass());
  blob.AddForce(pull * -toy.Mass());
}

void ToyBox::Step(AB2DBlob& blob, bool isMagnet) {
  for (const std::unique_ptr<ToyDrag>& toy : activeToys_) {
    toy->Step(room_, blob);
    if (isMagnet && toy->Template().isMagnetic && toy->CanBeTaken()) Attract(*toy, blob);
  }
}

ToyBox::News ToyBox::Tick(float seconds) {
  time_ += seconds;
  click_ += seconds;
  News news;
  for (const std::unique_ptr<ToyDrag>& toy : activeToys_) {
    toy->DestoyOnDrop = IsNearOpening(toy->Place());
    toy->Tick(seconds);
    const float impact = toy->TakeImpact();
    if (impact > news.landed) {
      news.landed = impact;
      news.pitch = toy->Template().pitch;
    }
    if (!toy->IsGone()) continue;
    free_.push_back(&toy->Template());
    picked_ = true;
    click_ = 0.3f;
  }
  std::erase_if(activeToys_, [](const std::unique_ptr<ToyDrag>& toy) { return toy->IsGone(); });
  news.picked = std::exchange(picked_, false);
  return news;
}

void ToyBox::PaintToys(Painter& painter) const {
  for (const std::unique_ptr<ToyDrag>& toy : activeToys_) toy->Paint(painter, room_.y);
}

void ToyBox::PaintBox(Painter& painter) const {
  static constexpr Color kBox{0.98f, 0.6f, 0.24f}, kInk{0.17f, 0.14f, 0.25f}, kGold{1, 0.82f, 0.35f};
  const float clicked = Clamp01(1 - click_ / kClick), squash = 0.1f * std::sin(click_ * 26) * clicked;
  // Now and then somebody inside wants out.
  const float restless = std::fmod(time_, 5.0f) < 0.5f && activeToys_.empty() ? std::sin(time_ * 40) : 0;
  const float open = std::max(std::sin(kPi * clicked), 0.12f * std::abs(restless));
  painter.SetPlace([this, squash, restless](Vector2 point) {
    return at_ + Vector2(point.x * (1 + squash) + 0.03f * restless * point.y,
                         (point.y + kHalf.y) * (1 - squash) - kHalf.y);
  });
  painter.Box(Vector2(0, kHalf.y), {kHalf.x - 0.08f, 0.12f}, 0.05f, kInk);
  for (size_t i = 0; i < free_.size() && i < 3; ++i)  // the next ones look over the edge
    painter.Spot({0.5f * (static_cast<float>(i) - 1), kHalf.y + 0.16f * open}, {0.2f, 0.22f},
                 Color::Hsv(0.13f + 0.29f * static_cast<float>(i), 0.55f, 1));
  painter.Box({}, kHalf, 0.16f, Shade(kBox, -0.22f));
  painter.Box({-0.04f, 0.03f}, kHalf - Vector2(0.05f, 0.05f), 0.14f, kBox);
  for (float side : {-1.0f, 1.0f}) {
    painter.Box({0.7f * side, 0}, {0.08f, kHalf.y}, 0.02f, kGold);
    painter.Spot({0.27f * side, 0.12f}, 0.2f, {1, 1, 1});
    painter.Spot({0.27f * side + 0.03f, 0.12f + 0.07f * open}, 0.12f, kInk);
    painter.Spot({0.27f * side - 0.02f, 0.17f + 0.07f * open}, 0.04f, {1, 1, 1});
  }
  painter.Bowl({0, -0.18f}, {0.2f, 0.12f + 0.16f * open}, kInk);
  // The lid turns about its left end.
  const Vector2 hinge(-kHalf.x, kHalf.y + 0.05f), along = Pictures::Way(75 * open);
  painter.Box(hinge + along * kHalf.x + Vector2(-along.y, along.x) * 0.1f, {kHalf.x + 0.07f, 0.13f}, 0.1f,
              Shade(kBox, 0.2f), 75 * open);
  painter.SetPlace({});
}

}  // namespace Periodo
