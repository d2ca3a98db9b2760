/*
 * Runs a piece of food from its making to its removal. Make and CutInTwo both go through Prepare,
 * which builds body and shadow, and then SetOutline, which puts the object's origin in the middle
 * of the outline. Other calls mostly set targets, and Tick eases place, angle and scale towards
 * them, or flies the piece once it is thrown. Enabled pieces share one list, which serves hit
 * tests, stacking and pushing apart.
 */
#include "modules/RollmiraFlat/food/Food.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/food/FoodManager.h"
#include "modules/RollmiraFlat/game/CameraManager.h"
#include "modules/RollmiraFlat/game/Game.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr int kLayers = 4;     // shadow, body (two), what was poured on it
static constexpr int kBand = 60'000;  // of orders, for food of one place
static constexpr size_t kMostSeasonings = 40;

static Color Browned(float friedFactor) {
  const Color brown(0.88f, 0.62f, 0.38f), black(0.2f, 0.17f, 0.2f);
  // Two blends in a row: 0.25 is halfway from white to brown, 0.5 is brown, 0.75 is halfway to
  // black.
  return friedFactor < 0.5f ? Lerp(Color::White(), brown, friedFactor * 2)
                            : Lerp(brown, black, friedFactor * 2 - 1);
}

// --- How it looks

void Food::Prepare(const Ref<FoodBlueprint>& blueprint, const FoodBody& body) {
  blueprint_ = blueprint;
  body_ = body;
  body_.ShowOn(Owner());
  // Each piece needs a mesh of its own, because SetOutline refills it with that piece's shape.
  shadow_ = MakeAsset<Mesh>();
  Ref<MeshRenderer> shadow = SceneObject::Create("Shadow", &Owner())->Add<MeshRenderer>();
  shadow->SetSharedMesh(shadow_);
  shadow->SetSharedMaterial(MakeAsset<Material>("Flat"));
  PropertyBlock block;
  block.SetColor("_Color", {0.1f, 0.07f, 0.22f, 0.22f});
  shadow->SetPropertyBlock(block);
  // Has to follow the making of the shadow, which ComeToTop looks up by name.
  ComeToTop(Order::kFood);
}

Ref<Food> Food::Make(const Ref<FoodBlueprint>& blueprint, Vector2 at) {
  Ref<Food> food = SceneObject::Create(NameOf(blueprint->type))->Add<Food>();
  food->Prepare(blueprint, blueprint->MakeBody());
  food->SetOutline(food->body_.Hull());
  food->AddTrash();
  // SetOutline has just moved the object to the outline's middle, so the place is set after it,
  // and the piece ends up centred on the given point.
  food->spot_ = food->target_ = at;
  food->Owner().SetPosition(at);
  food->Owner().SetLocalScale(food->scale_);
  return food;
}

void Food::SetOutline(const Outline& outline) {
  // The outline is in picture coordinates, where the object's origin stands for middle_. If the
  // middle goes from (0, 0) to (0.5, 0), the object moves 0.5 along its own x and the splats move
  // back by 0.5, so nothing shifts in the world. ToPicture relies on middle_ matching the object's
  // place.
  Vector2 middle = MiddleOf(outline);
  Owner().SetPosition(Owner().TransformPoint(middle - middle_));
  spot_ = Owner().LocalPosition().XY();
  for (const Seasoning& seasoning : seasonings_)
    seasoning.splat->SetLocalPosition(seasoning.splat->LocalPosition() + Vector3(middle_ - middle));
  outline_ = outline;
  middle_ = middle;
  FillMesh(*shadow_, outline, middle);
}

Vector2 Food::Size() const {
  // The box starts at the first point rather than at the origin, which might lie outside the
  // shape; the outline must not be empty.
  Bounds box{Vector3(outline_[0]), {}};
  for (Vector2 point : outline_) box.Encapsulate(Vector3(point));
  return box.Size().XY();
}

void Food::ComeToTop(int lowest) {
  int top = lowest;
  for (const Food* food : all_)
    if (food != this && food->order_ >= lowest && food->order_ < lowest + kBand)
      top = std::max(top, food->order_);
  // If the highest other piece has 1004, this one gets 1008: the shadow 1008, the body from 1009
  // and the splats 1011. The next piece starts at 1012.
  order_ = top + kLayers;
  Owner().FindChild("Shadow")->Get<MeshRenderer>()->SetSortingOrder(order_);
  body_.SetOrder(order_ + 1);
  for (const Seasoning& seasoning : seasonings_)
    seasoning.splat->Get<SpriteRenderer>()->SetSortingOrder(order_ + kLayers - 1);
}

Vector2 Food::ToPicture(Vector2 world) const { return Owner().InverseTransformPoint(world).XY() + middle_; }
// A piece that is thrown or vanishing covers nothing, so TopAt passes over it and a finger can't
// take it.
bool Food::Covers(Vector2 at) const { return !gone_ && Contains(outline_, ToPicture(at)); }

Ref<Food> Food::TopAt(Vector2 at) {
  Food* top = nullptr;
  for (Food* food : all_)
    if (food->Covers(at) && (!top || food->order_ > top->order_)) top = food;
  return top;
}

std::vector<Ref<Food>> Food::Below(const SceneObject& parent) {
  // Inactive pieces are included here, although OnDisable takes them off the shared list.
  std::vector<Ref<Food>> foods = parent.GetAllBelow<Food>(Inactive::kInclude);
  std::erase_if(foods, [](const auto& food) { return food->gone_; });
  std::sort(foods.begin(), foods.end(), [](const auto& a, const auto& b) { return a->order_ < b->order_; });
  return foods;
}

FoodLook Food::Look() const {
  Color done = Browned(friedFactor_);
  // Multiplies channel by channel, so raw food, whose tint is white, keeps its colours.
  auto tinted = [&](Color color) {
    return Color32(Color(color.r * done.r, color.g * done.g, color.b * done.b));
  };
  Color32 flesh = tinted(blueprint_->particleColor);
  return {tinted(blueprint_->displayMesh->Colors().matters[0].color), flesh};
}

// --- How it tastes

std::vector<FoodAffectance> Food::FoodAffectances() const {
  std::vector<FoodAffectance> all = blueprint_->foodAffectances;
  all.insert(all.end(), rememberedEffects_.begin(), rememberedEffects_.end());
  for (const Seasoning& seasoning : seasonings_)
    all.insert(all.end(), seasoning.effects.begin(), seasoning.effects.end());
  // Both are added even at 0. A wrapped piece hands on its own pair through RememberFood, so one
  // list can hold several Burnt and Warm entries.
  all.push_back({FoodEffect::Burnt, friedFactor_});
  all.push_back({FoodEffect::Warm, warmth_});
  return all;
}

void Food::Fry(float amount) {
  if (amount <= 0) return;
  friedFactor_ = std::min(1.f, friedFactor_ + amount);
  // Warmth rises six times as fast: frying by 0.1 adds 0.6, and from cold it is full after about
  // 0.17.
  warmth_ = std::min(1.f, warmth_ + amount * 6);
  body_.SetFried(friedFactor_);
}

void Food::RememberFood(const Ref<FoodBlueprint>& blueprint) { remembered_.push_back(blueprint); }

void Food::RememberFood(const Food& food) {
  // Copies the effects as they are now, with seasoning, browning and warmth; what happens to the
  // other food later doesn't count here.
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

void Food::Season(const Ref<Sprite>& splat, const Color& color, const std::vector<FoodAffectance>& effects,
                  Vector2 at) {
  // Things put on with Attach count towards this limit as well, though Attach itself doesn't check
  // it. A drop beyond it leaves neither splat nor taste.
  if (seasonings_.size() >= kMostSeasonings) return;
  Ref<SceneObject> object = SceneObject::Create("Splat", &Owner());
  object->SetPosition(at);
  object->SetLocalRotation(Quaternion::Euler({0, 0, Random::Range(0.f, 360.f)}));
  object->SetLocalScale(Random::Range(0.6f, 1.1f));
  Ref<SpriteRenderer> renderer = object->Add<SpriteRenderer>();
  renderer->SetSprite(splat);
  renderer->SetColor(color);
  Attach(*object, effects);
  isFreshFromBox = false;
  Wobble(0.5f);
}

void Food::Attach(SceneObject& object, const std::vector<FoodAffectance>& effects) {
  object.SetParent(&Owner());
  object.Get<SpriteRenderer>()->SetSortingOrder(order_ + kLayers - 1);
  seasonings_.push_back({&object, effects});
}

void Food::Detach(SceneObject& object) {
  // Forgets the object and its effects but leaves it a child of the food; where it goes next is up
  // to the caller.
  std::erase_if(seasonings_, [&](const Seasoning& one) { return one.splat == &object; });
}

Ref<Food> Food::Remade(const Ref<FoodBlueprint>& blueprint, Vector2 at) const {
  Ref<Food> food = Make(blueprint, at);
  food->remembered_ = remembered_;
  food->rememberedEffects_ = rememberedEffects_;
  // The splats stay behind on the old piece, so their effects are folded into the remembered ones
  // to keep the taste.
  for (const Seasoning& seasoning : seasonings_)
    food->rememberedEffects_.insert(food->rememberedEffects_.end(), seasoning.effects.begin(),
                                    seasoning.effects.end());
  food->friedFactor_ = friedFactor_;
  food->warmth_ = warmth_;
  food->body_.SetFried(friedFactor_);
  return food;
}

// --- The knife

Ref<Food> Food::CutInTwo(Vector2 from, Vector2 to) {
  Vector2 start = ToPicture(from), end = ToPicture(to);
  // Tested on the outline first, so a line that passes beside the piece returns before the body is
  // asked to split.
  auto [left, right] = Cut(outline_, start, end);
  if (left.empty() || right.empty()) return nullptr;
  std::optional<FoodBody> off = body_.CutOff(start, end);
  if (!off) return nullptr;
  Ref<Food> other = SceneObject::Create(OwnerName(), Owner().Parent())->Add<Food>();
  other->Prepare(blueprint_, *off);
  // Both halves still use the old picture coordinates. With the same middle and transform as the
  // first piece, SetOutline can move each from the old middle to its own without a visible jump.
  other->middle_ = middle_;
  other->scale_ = scale_;
  other->targetScale_ = targetScale_;
  other->angle_ = other->targetAngle_ = angle_;
  other->friedFactor_ = friedFactor_;
  other->warmth_ = warmth_;
  other->Owner().SetLocalPosition(Owner().LocalPosition());
  other->Owner().SetLocalRotation(Owner().LocalRotation());
  other->Owner().SetLocalScale(Owner().LocalScale());
  SetOutline(body_.Hull());
  other->SetOutline(other->body_.Hull());
  // The sharing needs both new outlines: ShareSeasonings tests them with Covers and
  // ShareRemembered weighs their areas.
  ShareTrash(*other, from, to);
  ShareSeasonings(*other);
  ShareRemembered(*other);
  // Points to the left of the cut, the side this piece keeps. For a cut along +x it is (0, 0.14):
  // this piece moves up, the other down.
  Vector2 way = (to - from).Normalized(), aside = Vector2(-way.y, way.x) * 0.14f;
  for (auto& [piece, apart] : {std::pair<Food*, Vector2>{this, aside}, {&*other, -aside}}) {
    piece->body_.SetFried(friedFactor_);
    piece->place_ = place_;
    piece->target_ = piece->spot_ + apart;
    piece->isFreshFromBox = false;
    piece->Wobble(2.5f);
  }
  return other;
}

void Food::AddTrash() {
  // The number is how many cuts it survives: inner trash stays in at the first cut that meets it
  // and flies off at the second, other trash goes at the first.
  for (const Ref<FoodBlueprint>& one : blueprint_->trashBlueprints)
    trash_.push_back({one, body_.Fix(*one->displayMesh, one->trashOriginOffset), one->innerTrash ? 1 : 0});
}

// What the knife met flies off; the rest stays with the piece on its side.
void Food::ShareTrash(Food& other, Vector2 from, Vector2 to) {
  Vector2 way = (to - from).Normalized(), left(-way.y, way.x);
  // The list is emptied before the loop, because pieces that stay are pushed back onto it inside.
  for (Trash& one : std::exchange(trash_, {})) {
    Bounds box = one.object->Get<MeshRenderer>()->WorldBounds();
    // The signed distance of its middle from the cut, positive on the left. Closer than its
    // smaller half-size means that the knife met it, and only then is a cut counted.
    float side = Dot(box.center.XY() - from, left), reach = std::min(box.extents.x, box.extents.y);
    if (std::abs(side) < reach && --one.cutsBeforeDisappear < 0) {
      Destroy(one.object);
      // It flies to its own side and up: for a cut along +x with the trash above, the speed is (0,
      // 12), which ThrowAway limits to 10.
      Make(one.blueprint, box.center.XY())->ThrowAway((left * std::copysign(0.5f, side) + Vector2(0, 1)) * 8);
      continue;
    }
    Food& owner = side >= 0 ? *this : other;
    if (&owner == &other) other.body_.FixAgain(*one.object);
    owner.trash_.push_back(one);
  }
}

// What was poured on the other piece goes with it.
void Food::ShareSeasonings(Food& other) {
  for (const Seasoning& seasoning : std::exchange(seasonings_, {})) {
    Vector2 at = seasoning.splat->Position().XY();
    // A splat that neither outline covers, as at the very edge, stays with this piece.
    bool mine = Covers(at) || !other.Covers(at);
    (mine ? *this : other).seasonings_.push_back(seasoning);
    if (!mine) seasoning.splat->SetParent(&other.Owner());
  }
  // The other piece has no place yet, so this one's place decides its order. The call also brings
  // the splats it just got to the right layer.
  other.ComeToTop(place_ ? place_->FoodOrder() : Order::kFood);
}

// Both pieces taste of everything, each by its size.
void Food::ShareRemembered(Food& other) {
  // With areas 3 for this piece and 1 for the other, the share is 0.25, and a remembered amount of
  // 8 becomes 6 and 2. The blueprint's own effects aren't split, and the list of remembered foods
  // is copied whole.
  float share = other.Area() / (Area() + other.Area());
  other.remembered_ = remembered_;
  other.rememberedEffects_ = rememberedEffects_;
  for (FoodAffectance& effect : other.rememberedEffects_) effect.amount *= share;
  for (FoodAffectance& effect : rememberedEffects_) effect.amount *= 1 - share;
}

// --- Where it is

void Food::PutUnder(SceneObject* parent) {
  // The local scale is put back so that a new parent doesn't change it, and the spot is read anew
  // because it is in the parent's space. The target is in that space too but isn't converted;
  // LieOn and FlyTo set it afterwards.
  Vector3 scale = Owner().LocalScale();
  Owner().SetParent(parent);
  Owner().SetLocalScale(scale);
  spot_ = Owner().LocalPosition().XY();
}

void Food::LieOn(FoodPlace& place, SceneObject& parent, Vector2 at) {
  place_ = &place;
  PutUnder(&parent);
  ComeToTop(place.FoodOrder());
  target_ = parent.InverseTransformPoint(at).XY();
  targetScale_ = 1;
}

void Food::RestAt(Vector2 local, float degrees, float scale) {
  target_ = local;
  targetAngle_ = degrees;
  targetScale_ = scale;
}

void Food::Orbit(float degrees) {
  constexpr float kTilt = 0.7f;  // how flat a plate is seen
  auto turned = [&](Vector2 at) {
    float a = degrees * kDegToRad;
    // Undoes the flattening, turns on a true circle and flattens again: (1, 0) turned by 90
    // degrees becomes (0, 0.7), and another 90 gives (-1, 0).
    at.y /= kTilt;
    return Vector2(at.x * std::cos(a) - at.y * std::sin(a),
                   (at.x * std::sin(a) + at.y * std::cos(a)) * kTilt);
  };
  // Spot and target turn together, so the piece goes round with its plate at once instead of
  // easing after it.
  spot_ = turned(spot_);
  target_ = turned(target_);
  targetAngle_ += degrees;
  angle_ += degrees;
}

void Food::Hop(float height) {
  hop_ = height;
  hopTime_ = 0;
}

void Food::Slide(Vector2 speed, float spin) {
  constexpr float kSeconds = 0.2f;  // for which it would go on at that speed
  // Only the target moves, by 0.2 seconds' worth: a speed of 5 shifts it by 1, and Move eases the
  // piece there.
  target_ += Owner().Parent() ? Owner().Parent()->InverseTransformDirection(speed * kSeconds).XY()
                              : speed * kSeconds;
  targetAngle_ += spin;
}

// Slowly it goes straight up, fast it turns around once.
void Food::ThrowAway(Vector2 speed) {
  constexpr float kMost = 10;
  PutUnder(nullptr);
  ComeToTop(Order::kHeld);
  gone_ = true;
  if (speed.Length() < 0.01f) {
    thrown_ = {Random::Range(-1.f, 1.f), kMost};
    spin_ = Random::Range(-45.f, 45.f);
  } else {
    // Keeps the direction but limits the speed to 10. The spin then reaches at most 360, which Fly
    // doubles; thrown straight up at 10 against a gravity of 40, the piece is back at its height
    // after half a second, one full turn later.
    thrown_ = speed * std::min(1.f, kMost / speed.Length());
    spin_ = std::copysign(30 + 33 * std::min(speed.Length(), kMost), speed.x);
  }
}

void Food::Fly() {
  constexpr float kGravity = 40, kBelow = 12;
  // A slow frame counts as at most a fifteenth of a second, so the piece doesn't leap.
  float step = std::min(Time::DeltaTime(), 1 / 15.f);
  thrown_->y -= kGravity * step;
  spot_ += *thrown_ * step;
  angle_ += spin_ * 2 * step;
  Owner().SetLocalPosition(spot_);
  Owner().SetLocalEulerAngles({0, 0, angle_});
  if (spot_.y < Game::Instance()->cameraManager->Place().y - kBelow) Destroy(&Owner());
}

void Food::Vanish() {
  gone_ = true;
  // Tick removes the piece once its scale has shrunk below 0.05.
  targetScale_ = 0;
}

void Food::FlyTo(Vector2 mouth) {
  PutUnder(nullptr);
  ComeToTop(Order::kHeld);
  target_ = mouth;
  Vanish();
}

// --- A finger

Ref<Touchable> Food::TakeTouch(Vector2 at) {
  if (!Covers(at) || !IsFree()) return nullptr;
  PutUnder(nullptr);
  ComeToTop(Order::kHeld);
  held_ = true;
  lastHeld_ = this;
  taken_ = at;
  takenTime_ = static_cast<float>(Time::Now());
  // Remembers where on the piece the finger took hold, so its middle doesn't jump to the finger.
  grip_ = Owner().Position().XY() - at;
  targetScale_ = 1.12f;
  hopTime_ = 1;
  Wobble(-2);
  Game::Play(Sound::Take);
  return this;
}

void Food::MoveTouch(Vector2, Vector2 to) {
  target_ = to + grip_ + Vector2(0, 0.25f);  // the finger doesn't hide it
  if (Ref<Game> game = Game::Instance()) game->foodManager->Hover(*this, to);
}

void Food::EndTouch(Vector2 at) {
  held_ = false;
  lastHeld_ = nullptr;
  // Reset before LetGo, so that a scale the piece gets there isn't overwritten.
  targetScale_ = 1;
  Game::Instance()->foodManager->LetGo(*this, taken_, at, static_cast<float>(Time::Now()) - takenTime_);
  Game::Play(Sound::Place, Random::Range(0.9f, 1.15f));
}

// --- Every frame

static float RadiusOf(const Food& food) { return std::sqrt(food.Area() / kPi) * 0.8f; }

void Food::PushNeighbours() {
  if (held_ || gone_ || !place_ || !place_->KeepsApart()) return;
  for (Food* other : all_) {
    // Targets are in the parent's space, so only pieces with the same parent can be compared.
    if (other == this || other->held_ || other->Owner().Parent() != Owner().Parent()) continue;
    Vector2 way = other->target_ - target_;
    float overlap = RadiusOf(*this) + RadiusOf(*other) - way.Length();
    if (overlap <= 0) continue;
    // Two pieces with the same target have no direction between them; the other is pushed to the
    // right, which gives them one.
    way = way.Length() > 0.01f ? way.Normalized() : Vector2(1, 0);
    other->target_ += way * (overlap * Share(4));
  }
}

void Food::Move() {
  float share = Share(held_ ? 25 : 11);
  Vector2 before = spot_;
  spot_ = Lerp(spot_, target_, share);
  // Reaching 1 also ends this condition, so a hop of 0.4 seconds wobbles just once, on landing.
  if (hopTime_ < 1 && (hopTime_ = std::min(1.f, hopTime_ + Time::DeltaTime() / 0.4f)) == 1)
    Wobble(3);  // it lands
  // Leans by how far it moved this frame: 0.1 to the right gives -9 degrees, and 22 is the limit.
  float lean = held_ ? Clamp((before.x - spot_.x) * 90, -22.f, 22.f) : 0;
  angle_ = Lerp(angle_, targetAngle_ + lean, Share(14));
  Vector3 up = Owner().Parent() ? Owner().Parent()->InverseTransformDirection({0, 1, 0}) : Vector3(0, 1, 0);
  // The curve is 0 at both ends and 1 in the middle, so hop_ is the peak height. It is added only
  // here and never enters spot_, and it goes up in the world even if the parent is turned.
  Owner().SetLocalPosition(Vector3(spot_) + up * (hop_ * 4 * hopTime_ * (1 - hopTime_)));
  Owner().SetLocalEulerAngles({0, 0, angle_});
}

void Food::ShowHeight() {
  float height = held_ ? 0.34f : 0.12f + hop_ * 2 * hopTime_ * (1 - hopTime_);
  Ref<SceneObject> shadow = Owner().FindChild("Shadow");
  // Converted from a world direction, so the shadow falls the same way however the piece is
  // turned.
  Vector3 below = Owner().InverseTransformDirection({height * 0.35f, -height, 0});
  shadow->SetLocalPosition(Lerp(shadow->LocalPosition(), below, Share(14)));
  body_.Follow(middle_);
}

void Food::Tick() {
  // A thrown piece no longer follows its target or pushes others; Fly destroys it when it is far
  // enough below the camera.
  if (thrown_) {
    Fly();
    return ShowHeight();
  }
  PushNeighbours();
  Move();
  scale_ = Lerp(scale_, targetScale_, Share(gone_ ? 8 : 14));
  // Indexed by the blueprint's foodFeel, so a further feel needs an entry in both arrays.
  const float stiffness[] = {240, 170, 420}, damping[] = {9, 5, 18};
  size_t feel = static_cast<size_t>(blueprint_->foodFeel);
  Squash(Owner(), scale_, jelly_.Step(stiffness[feel], damping[feel]) * 0.5f);
  ShowHeight();
  if (gone_ && scale_ < 0.05f) Destroy(&Owner());
}

}  // namespace RollmiraFlat
