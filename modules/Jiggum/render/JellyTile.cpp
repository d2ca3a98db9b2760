// How a cell shows that it has changed.
#include "engine/core/Time.h"
#include "modules/Jiggum/render/JellyMatrixMesh.h"

using namespace engine;

namespace Jiggum {

using enum JellyAnimationFlag;

static constexpr float BLEND_DURATION = 0.22f, PREPARE_BLEND_DURATION = 0.42f,
                       TOPGROWTH_BLEND_DURATION = 0.12f, DOWNSCALE_FACTOR = 0.85f, kPopsFrom = 0.6f;
static constexpr int kBackground = 10;

static const BlendMeshInstance& Shape(int connections) {
  return JellyMeshLibrary::GetBlendMeshByConnectionIndex(connections);
}

// --- What it decides

void JellyTile::StartBlendTo(const Jelly& next, Vector2 position, JellyDrawing& drawing) {
  // This and ChangeTopgrowth both ask Agrees about the new jelly while shown_ still holds the old
  // one, so they have to come before the exchange.
  const bool changes = !Agrees(next);
  ChangeTopgrowth(next, drawing);
  const Jelly before = std::exchange(shown_, next);
  const bool wasBlending = blendMesh_ != nullptr;
  if (!next) {
    if (before) Vanish(position, drawing);
  } else if (wasBlending) {
    ChangeWhileBlending(before, position, drawing);
  } else {
    if (changes)
      Appear(before, position, drawing);
    else
      CheckForPrepareBlends(drawing);
    if (currentFlag_ == APPEAR_AS_MERGE) drawing.fireParticles("CreateJelly", position);
  }
  // A flag serves for one call. It is kept as the previous one so that the next call can tell a
  // new order from one that goes on.
  previousFlag_ = std::exchange(currentFlag_, NONE);
}

void JellyTile::Vanish(Vector2 position, JellyDrawing& drawing) {
  if (currentFlag_ != REMOVE_AS_PICKED_UP) drawing.fireParticles("DestroyJelly", position);
  StopBlend(drawing);
}

// The same kind turns from its old shape into the new one, whatever the flag. Another kind is
// replaced at once unless the flag says moved or drawn. In an empty cell the flag also picks the
// particles.
void JellyTile::Appear(const Jelly& before, Vector2 position, JellyDrawing& drawing) {
  const Curve& merge = drawing.curves.JellyMergeCurve;
  const JellyAnimationFlag flag = currentFlag_;
  if (before && before.CompoundType == shown_.CompoundType)
    return StartStdBlend(before.Connections, shown_.Connections, merge, BLEND_DURATION, drawing);
  // There is no return here: a moved jelly that lands in an empty cell goes on to the DroppedJelly
  // particles below.
  if (flag == APPEAR_AS_MOVED)
    StartStdBlend(existingConnectionIndex_, shown_.Connections, merge, BLEND_DURATION, drawing);
  if (flag == APPEAR_WITH_DIRECTION) {
    StartDirectionBlend(drawing);
    return drawing.fireParticles(before ? "DirectionalJellyReplace" : "DirectionalJellyAppear", position);
  }
  if (before) return;
  if (flag == APPEAR_AS_MOVED || flag == APPEAR_AS_NEW) drawing.fireParticles("DroppedJelly", position);
  if (flag == APPEAR_AS_POPUP || flag == APPEAR_AS_REAPPER) {
    StartReapperBlend(drawing);
    drawing.fireParticles("PopupJelly", position);
  }
}

// When the kind changes, a running blend keeps its clock and only takes on the new jelly, unless
// the pen drew it. When the same kind has other neighbours, the blended shapes no longer fit, so
// the blend ends and Render shows the resting shape.
void JellyTile::ChangeWhileBlending(const Jelly& before, Vector2 position, JellyDrawing& drawing) {
  if (!(before && before.CompoundType == shown_.CompoundType)) {
    blendMesh_->SetJelly(shown_);
    if (currentFlag_ != APPEAR_WITH_DIRECTION) return;
    StartDirectionBlend(drawing);
    drawing.fireParticles("DirectionalJellyReplace", position);
  } else if (before.Connections != shown_.Connections) {
    StopBlend(drawing);
  } else if (currentFlag_ != previousFlag_) {
    CheckForPrepareBlends(drawing);
  }
}

// One that is about to go draws back, and so do its neighbours.
void JellyTile::CheckForPrepareBlends(JellyDrawing& drawing) {
  // One that is already drawing back isn't started again by the next call, or it would begin anew
  // from its full shape.
  const bool isPreparing = blendMesh_ && previousFlag_ == PREPARE_REMOVE;
  const Curve& prepare = drawing.curves.JellyPrepareCurve;
  if (isPreparing) return;
  if (currentFlag_ == PREPARE_REMOVE_CONNECTION)
    return StartStdBlend(shown_.Connections, existingConnectionIndex_, prepare, PREPARE_BLEND_DURATION,
                         drawing);
  if (currentFlag_ != PREPARE_REMOVE) return;
  BlendMesh(drawing).SetBlendMeshesTo(Shape(shown_.Connections), Shape(0), DOWNSCALE_FACTOR);
  StartBlend(false, prepare, PREPARE_BLEND_DURATION, drawing);
  if (!topgrowth_.blueprint) return;
  // The growth follows over the same duration and curve: from full size to 0.85, and down by a
  // tenth of a cell.
  topgrowth_ = {topgrowth_.blueprint,
                Time::Now(),
                PREPARE_BLEND_DURATION,
                {1, 1},
                {DOWNSCALE_FACTOR, DOWNSCALE_FACTOR},
                {},
                {0, -0.1f},
                &prepare};
}

// --- The ways from shape to shape

JellyBlendMesh& JellyTile::BlendMesh(JellyDrawing& drawing) {
  if (!blendMesh_) blendMesh_ = drawing.renderer.AcquireBlendMesh();
  return *blendMesh_;
}

// Callers set the shapes first; this adds the jelly and starts the clock. Only the address of the
// curve is kept, so the curve must outlive the blend.
void JellyTile::StartBlend(bool background, const Curve& curve, float duration, JellyDrawing& drawing) {
  BlendMesh(drawing).SetJelly(shown_);
  blendMesh_->CurrentSort = background ? kBackground : 0;
  blendStartTime_ = Time::Now();
  blendDuration_ = duration;
  blendCurve_ = &curve;
}

void JellyTile::StartStdBlend(int from, int to, const Curve& curve, float duration, JellyDrawing& drawing) {
  BlendMesh(drawing).SetBlendMeshes(Shape(from), Shape(to));
  StartBlend(false, curve, duration, drawing);
}

// Out of the cell from which the pen came.
void JellyTile::StartDirectionBlend(JellyDrawing& drawing) {
  // Drawn upward, with the direction (0, 1), it starts at (0, -1), one cell lower, at scale (1,
  // 0.5), and stretches into its place. The shape is the same at both ends.
  const Vector2 from = -drawing.lastDrawDirection();
  const Vector2 squashed{from.x != 0 ? 0.5f : 1, from.y != 0 ? 0.5f : 1};
  BlendMesh(drawing).SetBlendMeshes(Shape(shown_.Connections), Shape(shown_.Connections), from, squashed);
  StartBlend(true, drawing.curves.JellyMergeCurve, BLEND_DURATION, drawing);
}

void JellyTile::StartReapperBlend(JellyDrawing& drawing) {
  BlendMesh(drawing).SetBlendMeshes(Shape(shown_.Connections), Shape(shown_.Connections), {},
                                    {kPopsFrom, kPopsFrom});
  StartBlend(true, drawing.curves.JellyMergeCurve, BLEND_DURATION, drawing);
}

void JellyTile::StopBlend(JellyDrawing& drawing) {
  if (blendMesh_) drawing.renderer.ReleaseBlendMesh(std::move(blendMesh_));
  blendMesh_ = nullptr;
}

// --- What grows on it

void JellyTile::ChangeTopgrowth(const Jelly& next, JellyDrawing& drawing) {
  // If the new jelly agrees with the shown one, a growth that is already there stays untouched,
  // even halfway through its growing.
  const JellyBlueprint* growth =
      next ? JellyHub::Get().GetValidTopGrowth(next.Connections, next.CompoundType) : nullptr;
  if (!topgrowth_.blueprint) {
    topgrowth_ = {growth};
    if (growth && currentFlag_ != APPEAR_AS_MOVED) GrowIn(drawing);
  } else if (!Agrees(next) && !growth) {
    // On a jelly that stays, the old growth flattens to height 0 in disappearing_, which leaves
    // topgrowth_ free for the next. With no jelly left, or with one drawn over it, it goes at
    // once.
    if (next && currentFlag_ != APPEAR_WITH_DIRECTION)
      disappearing_ = {
          topgrowth_.blueprint,           Time::Now(), TOPGROWTH_BLEND_DURATION, {1, 1}, {1, 0}, {}, {},
          &drawing.curves.JellyMergeCurve};
    topgrowth_ = {};
  } else if (!Agrees(next) && (growth != topgrowth_.blueprint || currentFlag_ == APPEAR_WITH_DIRECTION)) {
    topgrowth_ = {growth};
    GrowIn(drawing);
  }
}

// With a jelly that is drawn upward it rises; else it grows once that has come.
void JellyTile::GrowIn(JellyDrawing& drawing) {
  const bool isDrawn = currentFlag_ == APPEAR_WITH_DIRECTION;
  const bool rises = isDrawn && drawing.lastDrawDirection() == Vector2(0, 1);
  // Drawn sideways or down, the growth waits 0.22, as the clamp in RenderGrowth holds its time at
  // 0, then takes 0.12: it is done at 0.34. Drawn upward it starts at once, one cell lower at full
  // height, and rises in 0.22.
  topgrowth_.start = Time::Now() + (isDrawn && !rises ? BLEND_DURATION : 0);
  topgrowth_.duration = rises ? BLEND_DURATION : TOPGROWTH_BLEND_DURATION;
  topgrowth_.fromScale = {1, rises ? 1.0f : 0.0f};
  topgrowth_.fromPosition = {0, rises ? -1.0f : 0.0f};
  topgrowth_.curve = &drawing.curves.JellyMergeCurve;
}

// Tells whether the growth is at rest. One that goes is cleared at the end of its time instead of
// being drawn once more.
bool JellyTile::RenderGrowth(Growth& growth, Vector2 position, JellyDrawing& drawing, bool goes) const {
  if (!growth.blueprint) return true;
  const float time =
      growth.duration > 0 ? Clamp01(static_cast<float>(Time::Now() - growth.start) / growth.duration) : 1;
  if (goes && time >= 1) {
    growth = {};
    return true;
  }
  const float share = time >= 1 ? 1 : (*growth.curve)(time);
  const Vector2 at = position + Vector2(0.5f, 1) + Lerp(growth.fromPosition, growth.toPosition, share);
  drawing.renderer.RenderJellyTopgrowthMesh(
      JellyMeshLibrary::GetTopgrowthMesh(*growth.blueprint),
      {Vector3(at, Depth::JellyStart), Lerp(growth.fromScale, growth.toScale, share)});
  return time >= 1;
}

// --- Drawn

bool JellyTile::Render(Vector2 position, JellyDrawing& drawing) {
  bool isDone = true;
  const Vector3 at(position, Depth::JellyStart);
  if (blendMesh_) {
    const float time = Clamp01(static_cast<float>(Time::Now() - blendStartTime_) / blendDuration_);
    if (time >= 1) {
      // The resting shape is drawn below in the same call, so the jelly isn't missing for a frame.
      StopBlend(drawing);
    } else {
      isDone = false;
      drawing.renderer.RenderJellyMesh(blendMesh_->CurrentRenderType, blendMesh_->Blend((*blendCurve_)(time)),
                                       {at, {1, 1}, 0, blendMesh_->CurrentSort});
    }
  }
  if (isDone && shown_)
    drawing.renderer.RenderJellyMesh(JellyHub::Get().RenderTypeOf(shown_.CompoundType),
                                     JellyMeshLibrary::GetMesh(shown_.Connections, shown_.CompoundType),
                                     {at});
  const bool gone = RenderGrowth(disappearing_, position, drawing, true);
  // The growth's call stands first, as && would skip it, and leave the growth undrawn, while
  // something else still moves.
  return RenderGrowth(topgrowth_, position, drawing, false) && gone && isDone;
}

// Puts a jelly there at rest, without blend or particles, and drops a growth that was still on its
// way out.
void JellyTile::Bake(const Jelly& jelly, JellyDrawing& drawing) {
  StopBlend(drawing);
  shown_ = jelly;
  previousFlag_ = NONE;
  disappearing_ = {};
  topgrowth_ = {jelly ? JellyHub::Get().GetValidTopGrowth(jelly.Connections, jelly.CompoundType) : nullptr};
}

}  // namespace Jiggum
