#include "modules/Rollmira/food/Food.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/food/ShapePicture.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/stations/Station.h"

using namespace engine;

namespace Rollmira {

static constexpr int kLayers = 6;  // shadow, side, top, end, what is inside, what was poured on it
static constexpr size_t kMostSeasonings = 40;
static constexpr float kSideShade = 0.7f;

static Color Browned(float friedFactor) {
  const Color brown(0.88f, 0.62f, 0.38f), black(0.2f, 0.17f, 0.2f);
  return friedFactor < 0.5f ? Lerp(Color::White(), brown, friedFactor * 2)
                            : Lerp(brown, black, friedFactor * 2 - 1);
}

void Food::MakeLayer(const std::string& name, const Color& color) {
  Ref<SceneObject> layer = SceneObject::Create(name, &Owner());
  Ref<MeshRenderer> renderer = layer->Add<MeshRenderer>();
  renderer->SetSharedMesh(mesh_);
  renderer->SetSharedMaterial(blueprint_->GetMaterial());
  PropertyBlock block;
  block.SetColor("_Color", color);
  renderer->SetPropertyBlock(block);
}

void Food::Prepare(const Ref<FoodBlueprint>& blueprint) {
  blueprint_ = blueprint;
  mesh_ = MakeAsset<Mesh>();
  MakeLayer("Shadow", {0.1f, 0.07f, 0.22f, 0.22f});
  MakeLayer("Side", {kSideShade, kSideShade, kSideShade, 1});
  MakeLayer("Top", Color::White());
  ComeToTop();
}

Ref<Food> Food::Make(const Ref<FoodBlueprint>& blueprint, Vector2 at) {
  Ref<Food> food = SceneObject::Create(NameOf(blueprint->type))->Add<Food>();
  food->Prepare(blueprint);
  std::vector<Vector2> points;
  for (const Vector3& point : blueprint->picture->GetMesh()->positions) points.push_back(point.XY());
  food->SetOutline(HullOf(points));
  food->target_ = at;
  food->Owner().SetPosition(at);
  food->Owner().SetLocalScale(food->scale_);
  return food;
}

void Food::SetOutline(const Outline& outline) {
  Vector2 middle = MiddleOf(outline);
  Owner().SetPosition(Owner().TransformPoint(middle - middle_));
  for (const Seasoning& seasoning : seasonings_)
    seasoning.splat->SetLocalPosition(seasoning.splat->LocalPosition() + Vector3(middle_ - middle));
  outline_ = outline;
  middle_ = middle;
  Rect uv = blueprint_->picture->Uv();
  Vector2 size = blueprint_->picture->Size(), pivot = blueprint_->picture->pivot;
  mesh_->Clear();
  for (Vector2 point : outline) {
    mesh_->positions.push_back(point - middle);
    mesh_->uv.push_back(
        {uv.x + uv.width * (point.x / size.x + pivot.x), uv.y + uv.height * (point.y / size.y + pivot.y)});
  }
  mesh_->triangles = {{}};
  for (uint32_t i = 2; i < outline.size(); ++i)
    mesh_->triangles[0].insert(mesh_->triangles[0].end(), {0, i, i - 1});
  mesh_->RecalculateBounds();
  mesh_->Changed();
  ShowEnd();
}

// At the left, which is turned to the viewer, with a little of everything that is inside.
void Food::ShowEnd() {
  if (!blueprint_->end) return;
  if (end_) Destroy(end_);
  auto add = [](const Ref<Sprite>& picture, SceneObject& parent, Vector2 at, float scale, int order) {
    Ref<SceneObject> object = SceneObject::Create("End", &parent);
    object->SetLocalPosition(at);
    object->SetLocalScale(scale);
    object->Add<SpriteRenderer>()->SetSprite(picture);
    object->Get<SpriteRenderer>()->SetSortingOrder(order);
    return object;
  };
  float left =
      std::min_element(outline_.begin(), outline_.end(), [](Vector2 a, Vector2 b) { return a.x < b.x; })->x;
  end_ = add(blueprint_->end, Owner(), Vector2(left + 0.12f, 0) - middle_, 1, order_ + 3);
  end_->Get<SpriteRenderer>()->SetColor(Browned(friedFactor_));
  constexpr size_t kMostShown = 3;
  size_t inside = std::min(remembered_.size(), kMostShown + 1);  // the first is the rice all around
  for (size_t i = 1; i < inside; ++i) {
    float place = inside > 2 ? static_cast<float>(i - 1) / static_cast<float>(inside - 2) - 0.5f : 0;
    add(remembered_[i]->picture, *end_, {0, place * 0.42f}, inside > 2 ? 0.2f : 0.27f, order_ + 4);
  }
}

void Food::ShowColor() {
  Color color = Browned(friedFactor_);
  auto tint = [&](const char* layer, float shade) {
    PropertyBlock block;
    block.SetColor("_Color", Color(color.r * shade, color.g * shade, color.b * shade));
    Owner().FindChild(layer)->Get<MeshRenderer>()->SetPropertyBlock(block);
  };
  tint("Top", 1);
  tint("Side", kSideShade);
  if (end_) end_->Get<SpriteRenderer>()->SetColor(color);
}

void Food::Fry(float amount) {
  if (amount <= 0) return;
  friedFactor_ = std::min(1.f, friedFactor_ + amount);
  warmth_ = std::min(1.f, warmth_ + amount * 6);
  ShowColor();
}

void Food::RememberFood(const Ref<FoodBlueprint>& blueprint) {
  remembered_.push_back(blueprint);
  ShowEnd();
}

void Food::RememberFood(const Food& food) {
  std::vector<FoodAffectance> effects = food.FoodAffectances();
  rememberedEffects_.insert(rememberedEffects_.end(), effects.begin(), effects.end());
  remembered_.insert(remembered_.end(), food.remembered_.begin(), food.remembered_.end());
  RememberFood(food.blueprint_);
}

std::vector<FoodType> Food::RememberedFoodTypes() const {
  std::vector<FoodType> types;
  for (const Ref<FoodBlueprint>& one : remembered_) types.push_back(one->type);
  return types;
}

// Both pieces taste of everything, each by its size.
void Food::ShareRemembered(Food& other) {
  float share = other.Area() / (Area() + other.Area());
  other.remembered_ = remembered_;
  other.rememberedEffects_ = rememberedEffects_;
  for (FoodAffectance& effect : other.rememberedEffects_) effect.amount *= share;
  for (FoodAffectance& effect : rememberedEffects_) effect.amount *= 1 - share;
  other.ShowEnd();
}

void Food::ComeToTop() {
  constexpr int kLowest = 100;
  int top = kLowest;
  for (const Ref<Food>& food : World::FindAll<Food>())
    if (&*food != this) top = std::max(top, food->order_);
  order_ = top + kLayers;
  int order = order_;
  for (const char* layer : {"Shadow", "Side", "Top"})
    Owner().FindChild(layer)->Get<MeshRenderer>()->SetSortingOrder(order++);
  for (const Seasoning& seasoning : seasonings_)
    seasoning.splat->Get<SpriteRenderer>()->SetSortingOrder(order_ + kLayers - 1);
  if (!outline_.empty()) ShowEnd();
}

Vector2 Food::ToPicture(Vector2 world) const { return Owner().InverseTransformPoint(world).XY() + middle_; }
bool Food::Covers(Vector2 at) const { return !gone_ && Contains(outline_, ToPicture(at)); }

std::vector<FoodAffectance> Food::FoodAffectances() const {
  std::vector<FoodAffectance> all = blueprint_->foodAffectances;
  all.insert(all.end(), rememberedEffects_.begin(), rememberedEffects_.end());
  for (const Seasoning& seasoning : seasonings_)
    all.insert(all.end(), seasoning.effects.begin(), seasoning.effects.end());
  all.push_back({FoodEffect::Burnt, friedFactor_});
  all.push_back({FoodEffect::Warm, warmth_});
  return all;
}

Ref<Food> Food::CutInTwo(Vector2 from, Vector2 to) {
  auto [left, right] = Cut(outline_, ToPicture(from), ToPicture(to));
  if (AreaOf(left) < kSmallest || AreaOf(right) < kSmallest) return nullptr;
  Ref<Food> other = SceneObject::Create(OwnerName(), Owner().Parent())->Add<Food>();
  other->Prepare(blueprint_);
  other->middle_ = middle_;
  other->scale_ = scale_;
  other->friedFactor_ = friedFactor_;
  other->warmth_ = warmth_;
  other->Owner().SetLocalPosition(Owner().LocalPosition());
  other->Owner().SetLocalScale(Owner().LocalScale());
  SetOutline(left);
  other->SetOutline(right);
  ShareSeasonings(*other);
  ShareRemembered(*other);
  other->ShowColor();
  Vector2 way = (to - from).Normalized(), aside = Vector2(-way.y, way.x) * 0.09f;
  other->LieOn(*station_, *Owner().Parent(), other->Owner().Position().XY() - aside);
  LieOn(*station_, *Owner().Parent(), Owner().Position().XY() + aside);
  return other;
}

// What was poured on the other piece goes with it.
void Food::ShareSeasonings(Food& other) {
  for (const Seasoning& seasoning : std::exchange(seasonings_, {})) {
    Vector2 at = seasoning.splat->Position().XY();
    bool mine = Covers(at) || !other.Covers(at);
    (mine ? *this : other).seasonings_.push_back(seasoning);
    if (!mine) seasoning.splat->SetParent(&other.Owner());
  }
  other.ComeToTop();
}

Ref<Food> Food::Reshaped(const Ref<Sprite>& shape, Vector2 at) const {
  Ref<FoodBlueprint> blueprint = MakeAsset<FoodBlueprint>();
  blueprint->type = blueprint_->type;
  blueprint->foodAffectances = blueprint_->foodAffectances;
  blueprint->picture = FillShape(*shape, *blueprint_->picture, Area());
  Ref<Food> food = Make(blueprint, at);
  food->remembered_ = remembered_;
  food->rememberedEffects_ = rememberedEffects_;
  for (const Seasoning& seasoning : seasonings_)
    food->rememberedEffects_.insert(food->rememberedEffects_.end(), seasoning.effects.begin(),
                                    seasoning.effects.end());
  food->friedFactor_ = friedFactor_;
  food->warmth_ = warmth_;
  food->ShowColor();
  return food;
}

void Food::Season(const Ref<Sprite>& splat, const Color& color, const std::vector<FoodAffectance>& effects,
                  Vector2 at) {
  if (seasonings_.size() >= kMostSeasonings) return;
  Ref<SceneObject> object = SceneObject::Create("Splat", &Owner());
  object->SetPosition(at);
  object->SetLocalRotation(Quaternion::Euler({0, 0, Random::Range(0.f, 360.f)}));
  object->SetLocalScale(Random::Range(0.6f, 0.9f));
  Ref<SpriteRenderer> renderer = object->Add<SpriteRenderer>();
  renderer->SetSprite(splat);
  renderer->SetColor(color);
  Attach(*object, effects);
}

Ref<Food> Food::TopAt(Vector2 at) {
  Ref<Food> top;
  for (const Ref<Food>& food : World::FindAll<Food>())
    if (food->Covers(at) && (!top || food->Order() > top->Order())) top = food;
  return top;
}

void Food::Attach(SceneObject& object, const std::vector<FoodAffectance>& effects) {
  object.SetParent(&Owner());
  object.Get<SpriteRenderer>()->SetSortingOrder(order_ + kLayers - 1);
  seasonings_.push_back({&object, effects});
}

void Food::Detach(SceneObject& object) {
  std::erase_if(seasonings_, [&](const Seasoning& one) { return one.splat == &object; });
}

void Food::LieOn(Station& station, SceneObject& parent, Vector2 at) {
  station_ = &station;
  Owner().SetParent(&parent);
  target_ = parent.InverseTransformPoint(station.Fit(at)).XY();
}

void Food::Vanish() {
  gone_ = true;
  targetScale_ = 0;
}

void Food::FlyTo(Vector2 mouth) {
  Owner().SetParent(nullptr);
  ComeToTop();
  target_ = mouth;
  Vanish();
}

Ref<Touchable> Food::TakeTouch(Vector2 at) {
  if (!Covers(at) || !IsFree()) return nullptr;
  Owner().SetParent(nullptr);
  ComeToTop();
  held_ = true;
  taken_ = at;
  grip_ = Owner().Position().XY() - at;
  targetScale_ = 1.12f;
  Game::Play(Sound::Take);
  return this;
}

void Food::MoveTouch(Vector2, Vector2 to) {
  target_ = to + grip_ + Vector2(0, 0.25f);  // the finger doesn't hide it
}

// A tap in the fridge brings food to the board. Whatever is let go beside everything returns.
void Food::EndTouch(Vector2 at) {
  held_ = false;
  targetScale_ = 1;
  Ref<StationManager> stations = Game::Instance()->stationManager;
  Ref<Station> station = stations->StationAt(at);
  bool tapped = Distance(taken_, at) < 0.3f;
  if (!station || !station->TakesFood()) station = station_;
  if (!station->TakesFood() || (tapped && station->type == StationType::Fridge))
    station = stations->Selected();
  station->ReceiveFood(*this, tapped && station != station_
                                  ? station->Owner().Position().XY() + Random::InsideCircle()
                                  : at + grip_);
  Game::Play(Sound::Place);
}

void Food::Tick() {
  float share = 1 - std::exp(-(held_ ? 25.f : 12.f) * Time::DeltaTime());
  Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), Vector3(target_), share));
  scale_ = Lerp(scale_, targetScale_, gone_ ? share * 0.7f : share);
  Owner().SetLocalScale(scale_);
  float height = held_ ? 0.3f : 0.13f;
  Ref<SceneObject> shadow = Owner().FindChild("Shadow");
  shadow->SetLocalPosition(Lerp(shadow->LocalPosition(), Vector3(height * 0.4f, -height), share));
  Owner().FindChild("Side")->SetLocalPosition({0, -0.07f});
  if (gone_ && scale_ < 0.05f) Destroy(&Owner());
}

}  // namespace Rollmira
