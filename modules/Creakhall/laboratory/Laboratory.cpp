#include "modules/Creakhall/laboratory/Laboratory.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"

using namespace engine;

namespace Creakhall {

static constexpr Vector2 kFlask{-1.2f, -2.7f}, kRail{-4.6f, -1.5f}, kMonster{3.6f, -2.2f};
static constexpr float kTable = -4.05f, kGravity = 14;

void LabTable::Fields(FieldVisitor& f) {
  PaintedToy::Fields(f);
  f("m_Back", m_Back), f("m_Front", m_Front);
  f.Operation("DeleteLiquid", this, &LabTable::DeleteLiquid);
}

void LabTable::OnStart() {
  float x = -6.9f;
  for (LabFluidComponentType type : kComponents) items_.push_back({type, {x += 1.4f, kTable}, {x, kTable}});
  monster_.at = kMonster;
}

void LabTable::Load(const LabMix& lastAppliedMix, const LabMix& flaskMix,
                    const std::vector<LabMix>& balloons) {
  monster_.Apply(lastAppliedMix, false);
  flask_ = flaskMix;
  if (balloons.empty()) return;
  balloonMix_ = balloons[0];
  balloonAt_ = kRail, balloon_ = BalloonState::Idle;
}

std::vector<LabMix> LabTable::BalloonMixes() const {
  if (balloon_ == BalloonState::None || balloon_ == BalloonState::Flying) return {};
  return {balloon_ == BalloonState::Filling ? flask_ : balloonMix_};
}

Color LabTable::ColorOf(LabFluidComponentType type) {
  switch (type) {
    case Pink:
      return {1, 0.42f, 0.66f, 1};
    case Yellow:
      return {1, 0.8f, 0.25f, 1};
    case Cyan:
      return {0.25f, 0.78f, 0.86f, 1};
    case Salt:
      return {0.9f, 0.93f, 1, 1};
    case Flower:
      return {0.74f, 0.5f, 0.95f, 1};
    case Eye:
      return {0.62f, 0.85f, 0.4f, 1};
  }
  return Color::White();
}

Color LabTable::LiquidColor(const LabMix& mix) const {
  Color sum{0, 0, 0, 0};
  for (LabFluidComponentType component : mix.Components()) sum = sum + ColorOf(component);
  return mix.IsEmpty() ? Color{0.8f, 0.95f, 1, 1} : sum * (1 / static_cast<float>(mix.Components().size()));
}

void LabTable::OnFrame() {
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  PaintedToy::OnFrame();
  for (Item& item : items_)
    if (!item.held) item.at += (item.home - item.at) * Clamp01(seconds * 9);
  MoveBalloon(seconds);
  monster_.Tick(seconds);
  shake_ = std::max(0.0f, shake_ - seconds * 2);
  Vector3 place = ItsCamera().Owner().LocalPosition();
  ItsCamera().Owner().SetLocalPosition(
      {0.15f * shake_ * std::sin(time_ * 61), 0.12f * shake_ * std::sin(time_ * 47), place.z});
  Paint();
}

// --- Fingers

void LabTable::OnFingerDown(const Finger& finger) {
  if (LevelManager::Instance()->IsTransitioning()) return;
  const Vector2 point = finger.at;
  finger_ = pressedAt_ = point, fingerSpeed_ = {};
  if (balloon_ == BalloonState::Idle && Distance(point, balloonAt_) < 1) {
    balloon_ = BalloonState::Held;
    return PlaySound(kTake, 1.2f);
  }
  for (Item& item : items_)
    if (Distance(point, item.at + Vector2(0, 0.4f)) < 0.75f) {
      item.held = true;
      return PlaySound(kTake);
    }
  if (monster_.Contains(point)) monster_.Poke(), PlaySound(kPoke);
}

void LabTable::OnFingerHeld(const Finger& finger) {
  const Vector2 point = finger.at;
  if (Time::DeltaTime() > 0) fingerSpeed_ += ((point - finger_) / Time::DeltaTime() - fingerSpeed_) * 0.4f;
  finger_ = monster_.lookAt = point;
  for (Item& item : items_)
    if (item.held) item.at = point - Vector2(0, 0.4f);
}

void LabTable::OnFingerUp(const Finger&, bool) {
  for (Item& item : items_) {
    if (!item.held) continue;
    item.held = false;
    // A tap throws it in, too.
    bool overFlask = std::abs(item.at.x - kFlask.x) < 1.5f && item.at.y > kTable + 0.6f;
    if (overFlask || Distance(finger_, pressedAt_) < 0.2f) MixItem(item);
  }
  if (balloon_ == BalloonState::Held) ThrowBalloon(fingerSpeed_);
}

// --- Mixing

void LabTable::MixItem(Item& item) {
  flask_.Add(item.type);
  item.at = item.home - Vector2(0, 2);  // another one comes up
  Splash(kFlask + Vector2(0, 2.2f), ColorOf(item.type), 14, 4);
  PlaySound(item.type < Salt ? kDrop : kFizz, 0.8f + 0.1f * static_cast<float>(flask_.Components().size()));
  shake_ = std::max(shake_, 0.2f);
  if (balloon_ == BalloonState::None || balloon_ == BalloonState::Idle)
    balloon_ = BalloonState::Filling, balloonTime_ = 0;
}

void LabTable::DeleteLiquid() {
  if (flask_.IsEmpty()) return;
  Splash(kFlask + Vector2(0, 1), LiquidColor(flask_), 20, 3);
  flask_.Clear();
  if (balloon_ == BalloonState::Idle || balloon_ == BalloonState::Filling) balloon_ = BalloonState::None;
  PlaySound(kAway);
}

// --- The balloon

// A flick sends it up and over; dropped without one, it goes back to its rail.
void LabTable::ThrowBalloon(Vector2 speed) {
  const bool pulledBack = finger_.x < kRail.x - 0.4f || finger_.y < kRail.y - 0.9f,
             tapped = Distance(finger_, pressedAt_) < 0.3f;
  if (speed.Length() < 4 && !pulledBack && !tapped && finger_.y < 1.5f) {
    balloon_ = BalloonState::Idle;
    return;
  }
  static constexpr float kFlight = 0.75f;
  Vector2 way = monster_.Middle() - balloonAt_;
  balloonSpeed_ = {way.x / kFlight, way.y / kFlight + kGravity * kFlight / 2};
  balloon_ = BalloonState::Flying, balloonTime_ = 0;
  PlaySound(kThrow);
}

void LabTable::MoveBalloon(float seconds) {
  balloonTime_ += seconds;
  switch (balloon_) {
    case BalloonState::None:
      break;
    case BalloonState::Filling:
      balloonAt_ = kRail, balloonMix_ = flask_;
      if (balloonTime_ > 0.9f) balloon_ = BalloonState::Idle, PlaySound(kFill);
      break;
    case BalloonState::Idle:
      balloonAt_ += (kRail - balloonAt_) * Clamp01(seconds * 8);
      break;
    case BalloonState::Held:
      balloonAt_ += (finger_ - balloonAt_) * Clamp01(seconds * 20);
      break;
    case BalloonState::Flying:
      balloonSpeed_.y -= kGravity * seconds;
      balloonAt_ += balloonSpeed_ * seconds;
      monster_.lookAt = balloonAt_;
      if (Distance(balloonAt_, monster_.Middle()) < 1.1f || balloonTime_ > 2) Burst();
  }
}

void LabTable::Burst() {
  Splash(balloonAt_, LiquidColor(balloonMix_), 46, 8);
  monster_.Apply(balloonMix_, true);
  Log::Info("[Laboratory] The monster was hit with " + balloonMix_.ToString());
  CountDeeds();
  flask_.Clear();
  balloon_ = BalloonState::None;
  shake_ = 1;
  PlaySound(kSplash), PlaySound(kGrow, 1.3f - 0.4f * LabMixResult::Of(balloonMix_).size);
}

// Some potions are worth a trophy.
void LabTable::CountDeeds() {
  using Deed = Achievements::AchievementsList;
  static constexpr int kLiquids = Pink | Yellow | Cyan, kSolids = Salt | Flower | Eye;
  const std::vector<LabFluidComponentType>& mix = balloonMix_.Components();
  if (mix.size() == LabMix::kMostComponents && balloonMix_.BitMask() == Flower)
    Achievements::SetAchievementCompleted(Deed::grubwinTiny);
  if (mix.size() > 3 && (balloonMix_.BitMask() & kLiquids) && (balloonMix_.BitMask() & kSolids) == kSolids)
    Achievements::SetAchievementCompleted(Deed::potionFive);
  if (ApplicationDataManager::Instance().GetCharacterData().GrubwinTransformations++ > 19)
    Achievements::SetAchievementCompleted(Deed::grubwinTwenty);
}

void LabTable::Splash(Vector2 at, const Color& color, int count, float speed) {
  for (int i = 0; i < count; ++i)
    drops_.push_back({at, Random::InsideCircle() * speed + Vector2(0, speed * 0.4f), color, 0,
                      Random::Range(0.5f, 1.0f), Random::Range(0.06f, 0.2f)});
}

// --- What is seen

void LabTable::PaintItem(Pictures::FlatPainter& painter, LabFluidComponentType type, Vector2 at,
                         float size) const {
  painter.SetPlace([=](Vector2 p) { return at + p * size; });
  const Color color = ColorOf(type), glass{1, 1, 1, 0.55f}, ink{0.17f, 0.14f, 0.25f, 1};
  if (type < Salt) {  // a vial
    painter.Triangle({-0.13f, 0.72f}, {-0.13f, 0.95f}, {0.13f, 0.95f}, glass),
        painter.Triangle({-0.13f, 0.72f}, {0.13f, 0.95f}, {0.13f, 0.72f}, glass);
    painter.Disc({0, 0.36f}, {0.4f, 0.4f}, glass), painter.Disc({0, 0.32f}, {0.34f, 0.32f}, color);
    painter.Disc({-0.14f, 0.48f}, {0.07f, 0.05f}, Color::White(), 30, 10),
        painter.Disc({0, 0.96f}, {0.19f, 0.09f}, {0.79f, 0.54f, 0.33f, 1});
  } else if (type == Salt) {
    for (int i = 0; i < 5; ++i)
      painter.Leaf({0, 0.08f}, 30 + 30.0f * static_cast<float>(i), 0.62f + 0.16f * static_cast<float>(i % 2),
                   0.34f, color);
  } else if (type == Flower) {
    painter.Line({0, 0.5f}, {0.04f, 0}, 0.09f, 0.09f, {0.35f, 0.7f, 0.41f, 1});
    for (int i = 0; i < 6; ++i)
      painter.Leaf({0, 0.62f}, 60.0f * static_cast<float>(i) + 10, 0.42f, 0.32f, color);
    painter.Disc({0, 0.62f}, {0.15f, 0.15f}, {1, 0.78f, 0.27f, 1});
  } else {
    painter.Disc({0, 0.42f}, {0.4f, 0.4f}, Color::White()),
        painter.Disc({0.06f, 0.44f}, {0.23f, 0.23f}, color);
    painter.Disc({0.07f, 0.45f}, {0.13f, 0.13f}, ink),
        painter.Disc({0.13f, 0.53f}, {0.05f, 0.05f}, Color::White(), 0, 8);
  }
}

// What was put in lies in layers.
void LabTable::PaintFlask(Pictures::FlatPainter& painter) const {
  const Color glass{1, 1, 1, 0.4f};
  painter.SetPlace({});
  const Vector2 low = kFlask + Vector2(-0.38f, 1.48f), high = kFlask + Vector2(0.38f, 2.35f);
  painter.Triangle(low, {low.x, high.y}, high, glass), painter.Triangle(low, high, {high.x, low.y}, glass);
  painter.Disc(kFlask + Vector2(0, 0.45f), {1.2f, 1.1f}, glass, 0, 30);
  const std::vector<LabFluidComponentType>& mix = flask_.Components();
  const float level = -0.55f + 0.34f * static_cast<float>(mix.size());
  for (int strip = 0; strip < 28 && !mix.empty(); ++strip) {
    float y = -0.6f + 0.0625f * static_cast<float>(strip);
    if (y > level) break;
    float half = 1.08f * std::sqrt(std::max(0.0f, 1 - (y - 0.45f) * (y - 0.45f) / 1.0f));
    Color color = Lerp(ColorOf(mix[std::min(mix.size() - 1, static_cast<size_t>((y + 0.6f) / 0.34f))]),
                       LiquidColor(flask_), 0.5f);
    float wave = 0.03f * std::sin(time_ * 4 + y * 5);
    Vector2 a = kFlask + Vector2(-half, y + 0.05f + wave), b = kFlask + Vector2(half, y + 0.05f - wave),
            down(0, 0.08f);
    painter.Triangle(a, b, b - down, color), painter.Triangle(a, b - down, a - down, color);
  }
  for (int i = 0; i < 5 && !mix.empty(); ++i) {
    float t = std::fmod(time_ * 0.7f + 0.21f * static_cast<float>(i), 1.0f);
    painter.Disc(kFlask + Vector2(0.6f * std::sin(static_cast<float>(i) * 2.3f), -0.45f + t * (level + 0.4f)),
                 {0.07f, 0.07f}, {1, 1, 1, 0.6f}, 0, 10);
  }
  painter.Disc(kFlask + Vector2(-0.6f, 0.95f), {0.2f, 0.09f}, {1, 1, 1, 0.8f}, 45, 12);
  painter.Disc(kFlask + Vector2(0, 2.35f), {0.52f, 0.12f}, {1, 1, 1, 0.75f});
}

void LabTable::Paint() {
  Mesh& back = EmptyMesh(*m_Back);
  Pictures::FlatPainter behind(back);
  monster_.Paint(behind);
  PaintFlask(behind);
  Mesh& front = EmptyMesh(*m_Front);
  Pictures::FlatPainter painter(front);
  for (const Item& item : items_) PaintItem(painter, item.type, item.at, item.held ? 1.4f : 1.2f);
  painter.SetPlace({});
  if (balloon_ != BalloonState::None) {
    float grown = balloon_ == BalloonState::Filling ? Clamp01(balloonTime_ / 0.9f) : 1,
          sway = 1 + 0.05f * std::sin(time_ * 7);
    Color color = LiquidColor(balloonMix_);
    painter.Disc(balloonAt_ + Vector2(0, -0.72f * grown), {0.12f, 0.09f}, color, 0, 10);
    painter.Disc(balloonAt_, {0.62f * grown * sway, 0.72f * grown / sway}, color);
    painter.Disc(balloonAt_ + Vector2(-0.22f, 0.3f) * grown, {0.14f * grown, 0.08f * grown}, {1, 1, 1, 0.8f},
                 40, 10);
  }
  for (Drop& drop : drops_) {
    drop.age += Time::DeltaTime();
    drop.speed.y -= 10 * Time::DeltaTime();
    drop.at += drop.speed * Time::DeltaTime();
    float size = drop.size * (1 - drop.age / drop.life);
    if (size > 0) painter.Disc(drop.at, {size, size}, drop.color, 0, 10);
  }
  std::erase_if(drops_, [](const Drop& drop) { return drop.age > drop.life; });
  Show(back), Show(front);
}

// --- The room

void Laboratory::Fields(FieldVisitor& f) {
  Room::Fields(f);
  f("table", table);
}

void Laboratory::LoadData() {
  const LabSaveData& saved = ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>();
  table->Load(saved.GetLastAppliedMix(), saved.GetFlaskMix(), saved.GetSavedMixes());
  Log::Info("[Laboratory] The monster looks like " + saved.GetLastAppliedMix().ToString());
}

void Laboratory::UpdateSaveData() {
  ApplicationDataManager::Instance().GetRoomSaveData<LabSaveData>().UpdateMixesInfo(
      table->LastAppliedMix(), table->FlaskMix(), table->BalloonMixes());
}

}  // namespace Creakhall
