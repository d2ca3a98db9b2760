/*
 * Turns the blob's readings into smoke, snow, rain, sparks and wall splats that outlast their
 * cause. Tick keeps a slowly fading trace of each reading, and the traces decide what is emitted
 * and how often. Puffs go to the caller's list, while splats and sparks are kept here with a
 * remaining life that Tick counts down. Splat relies on the traces as well, and the two paint
 * methods just read what is stored.
 */
#include "modules/Periodo/blob/BlobEffects.h"

#include <cmath>

#include "engine/core/Random.h"

using namespace engine;
using Pictures::Way;

namespace Periodo {

static constexpr float kSplat = 2.4f, kSpark = 0.14f;  // seconds

void BlobEffects::Tick(const BlobStatusData& status, const BlobDescription& element, const AB2DBlob& blob,
                       Puffs& puffs, float seconds) {
  static constexpr float kFade = 0.07f, kEvery = 0.1f;  // a second
  const float now[kTraces] = {status.Hotness / 100, status.Coldness / 100, status.Motion / 100,
                              status.Voltage};
  // A trace jumps up with its reading but sinks slowly: from 1 it takes about 11 seconds to reach
  // 0.2, where Shows turns false.
  for (int i = 0; i < kTraces; ++i) traces_[i] = std::max(now[i], traces_[i] - kFade * seconds);
  std::erase_if(splats_, [&](BlobSplat& splat) { return (splat.life -= seconds) <= 0; });
  std::erase_if(sparks_, [&](Spark& spark) { return (spark.life -= seconds) <= 0; });
  if ((beat_ -= seconds) > 0) return;
  // The beat starts afresh instead of catching up, so a long frame still emits one round.
  beat_ = kEvery;
  const bool isCloud = element.Shape == ShapeType::GAS;
  // The trace is also the chance: at 0.5 about every second beat gives a puff, some five a second.
  if (Shows(kHot) && Random::Value() < traces_[kHot])
    puffs.Add({blob.Center() + Vector2(Random::Range(-0.7f, 0.7f), 0.8f * blob.Radius()),
               {Random::Range(-0.3f, 0.3f), 1.8f},
               isCloud ? Shade(element.BlobColor, 0.5f).WithAlpha(0.5f) : Color(1, 1, 1, 0.5f),
               Random::Range(0.12f, 0.3f),
               1.4f});
  if (isCloud) Fall(blob, puffs);
  if (Shows(kCharged) && Random::Value() < 0.6f * traces_[kCharged]) MakeSpark(blob, isCloud);
}

// From a cloud: snow or rain.
void BlobEffects::Fall(const AB2DBlob& blob, Puffs& puffs) const {
  for (int i = 0; i < 2; ++i) {
    const Vector2 from = blob.Center() + Vector2(Random::Range(-1.0f, 1.0f), -0.8f) * blob.Radius();
    // Cold wins over shaken, so a cloud that is both gives snow and no rain.
    if (Shows(kCold))
      puffs.Add({from,
                 {Random::Range(-0.6f, 0.6f), -1.2f},
                 {1, 1, 1, 0.95f},
                 Random::Range(0.06f, 0.13f),
                 1.6f,
                 -0.6f});
    else if (Shows(kShaken))
      puffs.Add({from, {0, -3}, {0.25f, 0.55f, 1, 0.9f}, 0.08f, 0.6f, -14});
  }
}

void BlobEffects::MakeSpark(const AB2DBlob& blob, bool isCloud) {
  const float turn = Random::Range(0.0f, 360.0f);
  Spark spark{{}, kSpark};
  for (int i = 0; i < 6; ++i) {
    const float step = static_cast<float>(i);
    // Under a cloud of radius 1 the points go down from 0.8 to 2.8 below its centre; otherwise
    // they follow an arc of 70 degrees close to the body's edge.
    spark.way.push_back(blob.Center() +
                        (isCloud ? Vector2(Random::Range(-0.4f, 0.4f), -0.8f * blob.Radius() - 0.4f * step)
                                 : Way(turn + 14 * step) * (blob.Radius() * Random::Range(0.95f, 1.25f))));
  }
  sparks_.push_back(std::move(spark));
}

void BlobEffects::Splat(const BlobDescription& element, const AB2DBlob& blob, const Rect& room) {
  static constexpr float kSlow = 2;
  const Vector2 at = blob.Center();
  const float left = at.x - room.x, right = room.XMax() - at.x, floor = at.y - room.y,
              roof = room.YMax() - at.y;
  const float nearest = std::min({left, right, floor, roof});
  // The contact is stored before the other tests, so one touch of a wall gives one splat at most.
  // A slow arrival uses it up too, until the blob has left the wall.
  const bool hits = nearest < blob.Radius() * 1.02f, wasAtWall = std::exchange(isAtWall_, hits);
  if (!hits || wasAtWall || blob.Velocity().Length() < kSlow || !Shows(kShaken) ||
      element.Shape == ShapeType::GAS)
    return;
  // Comparing floats exactly works here, because nearest is a copy of one of the four distances.
  const bool isSide = nearest == left || nearest == right;
  const Vector2 place = isSide ? Vector2(nearest == left ? room.x + 0.1f : room.XMax() - 0.1f, at.y)
                               : Vector2(at.x, nearest == floor ? room.y : room.YMax() - 0.1f);
  splats_.push_back({place, isSide ? Vector2(0, 1) : Vector2(1, 0), Shade(element.BlobColor, 0.3f),
                     Random::Range(0.9f, 1.2f), kSplat});
}

void BlobEffects::PaintBehind(Painter& painter) const {
  for (const BlobSplat& splat : splats_) {
    // Swapping the parts of an axis gives the other axis: (0, 1) along a side wall becomes (1, 0),
    // away from it.
    const Vector2 out(splat.across.y, splat.across.x);
    // Full size for the first 1.2 seconds, then shrinking evenly: with 0.6 left it is half as big.
    const float whole = splat.size * Clamp01(2 * splat.life / kSplat);  // it dries up
    for (int i = -3; i <= 3; ++i) {
      const float step = static_cast<float>(i),
                  size = (0.62f - 0.14f * std::abs(step)) * whole * (i % 2 ? 0.75f : 1);
      painter.Spot(splat.at + splat.across * (0.42f * step * whole),
                   splat.across * size + out * (0.4f * size), splat.color);
    }
  }
}

void BlobEffects::PaintBefore(Painter& painter) const {
  for (const Spark& spark : sparks_) {
    // The wide, faint stroke has to come first, to lie as a glow under the thin bright one.
    painter.Line(spark.way, 0.15f, {0.85f, 0.7f, 1, 0.6f});
    painter.Line(spark.way, 0.06f, {1, 1, 0.9f});
  }
}

}  // namespace Periodo
