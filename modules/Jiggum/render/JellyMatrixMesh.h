#pragma once
// Draws the cells of a matrix in blocks. A block at rest is one mesh for each kind of look; while something
// changes in it, each cell is drawn by itself and turns into its new shape.
#include <map>
#include <memory>

#include "modules/Jiggum/jellies/JellyMatrix.h"
#include "modules/Jiggum/render/JelliesRenderer.h"

namespace Jiggum {

// The curves of these changes, and what draws them.
struct MeshHub {
  engine::Curve JellyMergeCurve, JellySnapCurve, JellyPrepareCurve;
  void Fields(engine::FieldVisitor& f);
};

// What a block needs of the scene. There is one, and none without a picture.
struct JellyDrawing {
  JelliesRenderer& renderer;
  const MeshHub& curves;
  engine::Delegate<void(const char* effect, engine::Vector2 cellCorner)> fireParticles;
  engine::Delegate<engine::Vector2()> lastDrawDirection;  // of the pen
};

class JellyTile {
 public:
  void SetAnimationFlag(JellyAnimationFlag flag, int existingConnections) {
    currentFlag_ = flag;
    existingConnectionIndex_ = existingConnections;
  }
  // The cell has become this. Decides whether and how it shows it.
  void StartBlendTo(const Jelly& next, engine::Vector2 position, JellyDrawing& drawing);
  bool Render(engine::Vector2 position, JellyDrawing& drawing);  // true when nothing of it moves any more
  void Bake(const Jelly& jelly, JellyDrawing& drawing);          // it is part of the block's meshes now
  bool Agrees(const Jelly& jelly) const { return shown_.DataAsInt64() == jelly.DataAsInt64(); }
  void StopBlend(JellyDrawing& drawing);

 private:
  struct Growth {
    const JellyBlueprint* blueprint = nullptr;
    double start = 0;
    float duration = 0;  // 0: at rest
    engine::Vector2 fromScale{1, 1}, toScale{1, 1}, fromPosition, toPosition;
    const engine::Curve* curve = nullptr;
  };
  void ChangeTopgrowth(const Jelly& next, JellyDrawing& drawing);
  void GrowIn(JellyDrawing& drawing);
  bool RenderGrowth(Growth& growth, engine::Vector2 position, JellyDrawing& drawing, bool goes) const;
  void Vanish(engine::Vector2 position, JellyDrawing& drawing);
  void Appear(const Jelly& before, engine::Vector2 position, JellyDrawing& drawing);
  void ChangeWhileBlending(const Jelly& before, engine::Vector2 position, JellyDrawing& drawing);
  void CheckForPrepareBlends(JellyDrawing& drawing);
  void StartStdBlend(int from, int to, const engine::Curve& curve, float duration, JellyDrawing& drawing);
  void StartDirectionBlend(JellyDrawing& drawing);
  void StartReapperBlend(JellyDrawing& drawing);
  void StartBlend(bool background, const engine::Curve& curve, float duration, JellyDrawing& drawing);
  JellyBlendMesh& BlendMesh(JellyDrawing& drawing);

  Jelly shown_;
  int existingConnectionIndex_ = 0;
  JellyAnimationFlag currentFlag_ = JellyAnimationFlag::NONE, previousFlag_ = JellyAnimationFlag::NONE;
  std::unique_ptr<JellyBlendMesh> blendMesh_;
  double blendStartTime_ = 0;
  float blendDuration_ = 0;
  const engine::Curve* blendCurve_ = nullptr;
  Growth topgrowth_, disappearing_;
};

class JellyMatrixMesh {
 public:
  static constexpr int kNode = 4;  // cells a side
  // The matrix lies with its lower left corner there.
  JellyMatrixMesh(const JellyMatrix& matrix, engine::Vector2 corner);

  void SetAnimationFlag(Cell cell, JellyAnimationFlag flag, int existingConnections);
  void UpdateMesh(const JellyMatrix::Area& area, JellyDrawing& drawing);  // what lies there has changed
  void Render(const engine::Rect& frustum, JellyDrawing& drawing);
  void Reset(JellyDrawing& drawing);
  // Blocks behind which something may be seen.
  template <class Visit>
  void VisitHollow(const Visit& visit) const {
    for (const Node& node : nodes_) {
      const engine::Vector2 low = PositionOf(node.low);
      if (!node.isFilled || node.isBlending)
        visit(engine::Rect{low.x, low.y, static_cast<float>(node.size.x), static_cast<float>(node.size.y)});
    }
  }

  // As one thing that doesn't change: a lifted group, or a stamp.
  void RenderCombined(const JelliesRenderer::Place& place, JellyDrawing& drawing,
                      bool renderTopgrowth = true);

 private:
  struct Node {
    Cell low, size;
    std::vector<JellyTile> tiles;
    std::map<JellyRenderType, engine::Ref<engine::Mesh>> batches;
    engine::Ref<engine::Mesh> topgrowth;
    bool isBlending = false, invalid = false, isCombined = false, isFilled = false;
  };
  template <class Visit>
  void EachTile(Node& node, const Visit& visit) {
    for (int y = 0; y < node.size.y; ++y)
      for (int x = 0; x < node.size.x; ++x)
        visit(node.tiles[static_cast<size_t>(x + y * node.size.x)], node.low + Cell{x, y});
  }
  engine::Vector2 PositionOf(Cell cell) const {
    return corner_ + engine::Vector2(static_cast<float>(cell.x), static_cast<float>(cell.y));
  }
  Jelly SeenAt(Cell cell) const;
  void UpdateCombineMesh(Node& node, JellyDrawing& drawing);
  bool ValidateMeshState(Node& node);
  void RenderNode(Node& node, const JelliesRenderer::Place& place, JellyDrawing& drawing,
                  bool topgrowth) const;
  Node& NodeAt(Cell cell);

  const JellyMatrix& matrix_;
  engine::Vector2 corner_;
  int columns_;
  std::vector<Node> nodes_;
};

}  // namespace Jiggum
