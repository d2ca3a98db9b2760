/*
 * Draws food that has already left play, without a scene object of its own. Both classes copy what
 * they need in the constructor, and their Update moves, draws and returns true when the effect is
 * over. ThrownFood follows a simple ballistic path, while ScaleDownTrayFood stays in place,
 * follows a scale curve and destroys its food instance at the end.
 */
#include "modules/Rollmira/food/FlyingFood.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/food/SceneFood.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/tray/TrayManager.h"

using namespace engine;

namespace Rollmira {

static constexpr float kGravity = 20, kFastest = 5, kFall = 10;

ThrownFood::ThrownFood(const FoodInstance& food, Vector3 velocity)
    : mesh_(food.displayMesh),
      material_(FoodManager::GetMaterial(food)),
      block_(food.GetPropertyBlock()),
      pivot_(food.displayMesh->GetBounds().center),
      start_(Game::time) {
  const Matrix4& place = food.localToWorldMatrix;
  position_ = place.Translation();
  // The length of the x axis stands for all three, so the scale is taken to be uniform.
  scale_ = Vector3(1, 1, 1) * place.Direction({1, 0, 0}).Length();
  rotation_ = Quaternion::LookRotation(place.Direction({0, 0, 1}), place.Direction({0, 1, 0}));
  floor_ = position_.y - kFall;
  float way = velocity.Length();
  if (way > 0) {
    // A distance per frame becomes a speed: 0.2 in a frame of 0.02 s gives 10, which is then cut
    // to 5. The lower bound avoids dividing by zero in a frame that took no time.
    velocity_ = velocity / std::max(Time::DeltaTime(), 1e-4f);
    if (velocity_.Length() > kFastest) velocity_ = velocity_.Normalized() * kFastest;
    // From 30 up to 360, reached at a distance of 1 per frame; 0.5 gives 195. The sign follows the
    // sideways direction.
    spin_ = (30 + 330 * std::min(way, 1.f)) * (velocity_.x >= 0 ? 1 : -1);
  } else {
    // Food that did not move is tossed up instead: at speed 5 against gravity 20 it rises for
    // about a quarter of a second.
    velocity_ = {Random::Range(-0.5f, 0.5f), 5, 0};
    spin_ = Random::Range(-45.f, 45.f);
  }
}

bool ThrownFood::Update() {
  velocity_.y -= kGravity * Game::clampedDeltaTime;
  position_ += velocity_ * Game::clampedDeltaTime;
  float turned = (*Curves().food)["fallOffCurve"].x(Game::time - start_) * spin_;
  // Read from right to left: the mesh centre goes to the origin, is spun there and goes back, so
  // the food turns about its middle and not about its pivot.
  Matrix4 place = Matrix4::Compose(position_, rotation_, scale_) *
                  Matrix4::Compose(pivot_, Quaternion::AngleAxis(turned, {0, 0, 1}), {1, 1, 1}) *
                  Matrix4::Translate(-pivot_);
  Graphics::DrawMesh(mesh_, place, material_, 0, nullptr, 0, &block_);
  return position_.y < floor_;
}

ScaleDownTrayFood::ScaleDownTrayFood(TrayFood& trayFood, SceneObject& fakeTransform)
    : food_(trayFood.foodInstance),
      fakeTransform_(&fakeTransform),
      position_(trayFood.Owner().Position()),
      scale_(trayFood.Owner().LocalScale()),
      rotation_(trayFood.Owner().Rotation()),
      layer_(TheGame().trayManager->platesTray.layer) {
  // Comes last, as the initialisers above still read from trayFood.
  TheGame().foodManager->DestroyTrayFood(&trayFood);
}

bool ScaleDownTrayFood::Update() {
  const Toolkit::Vector3AnimationCurve& curve = (*Curves().tray)["foodDisappearScaleCurve"];
  time_ += Game::deltaTime;
  // The curve's y drives the height, its x both other axes.
  Vector3 size(curve.x(time_), curve.y(time_), curve.x(time_));
  // The object is borrowed, so its whole pose is written again before each draw.
  fakeTransform_->SetPosition(position_);
  fakeTransform_->SetRotation(rotation_);
  fakeTransform_->SetLocalScale(Scale(scale_, size));
  fakeTransform_->SetLayer(layer_);
  Graphics::DrawMesh(food_->displayMesh, fakeTransform_->LocalToWorld(), FoodManager::GetMaterial(*food_),
                     layer_, nullptr, 0, &food_->GetPropertyBlock());
  food_->RenderAttachments(*fakeTransform_, MaterialType::Normal);
  if (time_ <= curve.Duration()) return false;
  TheGame().foodManager->DestroyFoodInstance(food_);
  return true;
}

}  // namespace Rollmira
