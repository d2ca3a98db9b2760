/*
 * Holds the paths, timings and spawned objects of the chest's explosion. A caller spawns the extra
 * pieces once, then passes in the two main pieces at every update.
 */
#pragma once
// Sends the two main pieces and a spray of others along their paths.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
}
namespace MirelPaths {
class Path;
}

namespace VornaletBundle::TreasureReveal {

// Delay and duration are settings, while the other two times are clocks that the updates move
// forward.
struct ExtraPieceData {
  engine::Ref<MirelPaths::Path> path;
  float delay = 0, duration = 0;           // seconds
  float animationTime = 0, delayTime = 0;  // how far they are
  engine::Ref<engine::Sprite> sprite;
  void Fields(engine::FieldVisitor& f);
};

class SplineExplosionController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // Without this default the duration would be 0 and the main pieces would land in the first
  // update.
  void OnReset() override { m_MainPiecesDuration = 0.4f; }

  const engine::Ref<MirelPaths::Path>& LeftPiecePath() const { return m_LeftPiecePath; }
  const engine::Ref<MirelPaths::Path>& RightPiecePath() const { return m_RightPiecePath; }
  const std::vector<engine::Ref<engine::SceneObject>>& SpawnedExtraPieces() const {
    return m_SpawnedExtraPieces;
  }
  // True once both main pieces and all extra pieces are at the end of their paths.
  bool IsExplosionComplete = false;
  float CurrentMainPieceTime = 0;

  void SpawnExtraPieces();
  void UpdateAllPieces(engine::SceneObject& left, engine::SceneObject& right);  // once a frame

 private:
  engine::Ref<MirelPaths::Path> m_LeftPiecePath, m_RightPiecePath;
  float m_MainPiecesDuration = 0;
  engine::Ref<engine::SceneObject> m_ExtraPieceTemplate;  // draws a sprite
  std::vector<ExtraPieceData> m_ExtraPieces;
  // Holds the objects in the order of m_ExtraPieces, as the updates use one index for both.
  std::vector<engine::Ref<engine::SceneObject>> m_SpawnedExtraPieces;
};

}  // namespace VornaletBundle::TreasureReveal
