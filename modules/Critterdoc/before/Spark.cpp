/*
 * Throws copies of an object apart and lets each fall, turn, shrink and destroy itself.
 */
#include "modules/Critterdoc/before/Spark.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "framework/mirelnavigation/SceneObjectUtil.h"

using namespace engine;

namespace Before {

constexpr float kSeconds = 0.9f;

void Spark::Burst(const Ref<SceneObject>& original, Vector2 place, int count) {
  for (int i = 0; original && i < count; ++i) {
    Ref<SceneObject> copy = MirelNavigation::SceneObjectUtil::Instantiate(original, {place, -4.5f}, {});
    Ref<Spark> spark = copy->Add<Spark>();
    spark->way_ = Random::InsideCircle() * 4 + Vector2(0, 3);
    spark->turn_ = Random::Range(-300.f, 300.f);
  }
}

void Spark::OnFrame() {
  // age_ is the share of its life that is over, so 1 comes after 0.9 seconds.
  age_ += Time::DeltaTime() / kSeconds;
  if (age_ >= 1) return Destroy(&Owner());
  way_.y -= 9 * Time::DeltaTime();
  Owner().Translate(way_ * Time::DeltaTime(), true);
  Owner().SetLocalEulerAngles({0, 0, turn_ * age_});
  // Full size until age_ is 0.6, then down to 0; at 0.8 it is half.
  Owner().SetLocalScale(std::min(1.f, 2.5f * (1 - age_)));
}

}  // namespace Before
