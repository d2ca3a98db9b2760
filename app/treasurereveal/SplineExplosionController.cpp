/*
 * Moves the parts of a bursting chest along their paths. Spawning creates one object for each
 * extra piece and resets the main clock. Each update then places the two main pieces and those
 * extra pieces whose delay has passed, and counts the ones that have arrived. Data and objects are
 * matched by index, so spawning has to come before the first update.
 */
#include "app/treasurereveal/SplineExplosionController.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "framework/base/curves/Path.h"

using namespace engine;
using MirelPaths::Path;
using MirelPaths::PathPoint;

namespace VornaletBundle::TreasureReveal {

static constexpr float kDepth = -0.75f;  // in front of the chest

void ExtraPieceData::Fields(FieldVisitor& f) {
  f("path", path), f("delay", delay), f("duration", duration);
  f("animationTime", animationTime), f("delayTime", delayTime), f("sprite", sprite);
}

void SplineExplosionController::Fields(FieldVisitor& f) {
  f("m_LeftPiecePath", m_LeftPiecePath), f("m_RightPiecePath", m_RightPiecePath);
  f("m_MainPiecesDuration", m_MainPiecesDuration), f("m_ExtraPieceTemplate", m_ExtraPieceTemplate);
  f("m_ExtraPieces", m_ExtraPieces), f("m_SpawnedExtraPieces", m_SpawnedExtraPieces);
}

void SplineExplosionController::SpawnExtraPieces() {
  for (const ExtraPieceData& piece : m_ExtraPieces) {
    Vector2 start = piece.path->GetPointAt(0).Position();
    Ref<SceneObject> object =
        InstantiateAt(m_ExtraPieceTemplate.Get(), {start.x, start.y, 0}, Quaternion(), &Owner());
    object->Get<SpriteRenderer>()->SetSprite(piece.sprite);
    m_SpawnedExtraPieces.push_back(object);
  }
  IsExplosionComplete = false;
  CurrentMainPieceTime = 0;
}

// Distances are whole units of the path, which looks where it goes.
static void Place(SceneObject& piece, Path& path, float share) {
  // With a length of 12 and a share of 0.3 the distance is 3.6, which is rounded to 4.
  PathPoint point = path.GetPointAt(std::nearbyint(Clamp01(share) * path.Data()->Length()));
  Vector2 position = point.Position(), tangent = point.Tangent();
  // A path that runs straight up has the tangent (0, 1), which turns the piece by 90 degrees.
  piece.SetRotation(Quaternion::Euler({0, 0, std::atan2(tangent.y, tangent.x) * kRadToDeg}));
  piece.SetPosition({position.x, position.y, kDepth});
}

void SplineExplosionController::UpdateAllPieces(SceneObject& left, SceneObject& right) {
  CurrentMainPieceTime += Time::DeltaTime();
  bool landed = CurrentMainPieceTime >= m_MainPiecesDuration;
  // A landed piece gets exactly 1, and a main duration of zero counts as landed at once, so
  // nothing is divided by zero.
  float share = landed ? 1 : CurrentMainPieceTime / m_MainPiecesDuration;
  Place(left, *m_LeftPiecePath, share);
  Place(right, *m_RightPiecePath, share);
  size_t finished = landed ? 2 : 0;
  for (size_t i = 0; i < m_ExtraPieces.size(); ++i) {
    ExtraPieceData& piece = m_ExtraPieces[i];
    // The frame that fills up the delay doesn't move the piece yet; it sets off in the next one.
    if (piece.delayTime < piece.delay) {
      piece.delayTime += Time::DeltaTime();
      continue;
    }
    piece.animationTime = std::min(piece.animationTime + Time::DeltaTime(), piece.duration);
    bool done = piece.animationTime >= piece.duration;
    finished += done;
    Place(*m_SpawnedExtraPieces[i], *piece.path, done ? 1 : piece.animationTime / piece.duration);
  }
  // The count is made anew in each update and finished pieces are counted again: with 5 extra
  // pieces it has to reach 7.
  IsExplosionComplete = finished >= m_ExtraPieces.size() + 2;
}

}  // namespace VornaletBundle::TreasureReveal
