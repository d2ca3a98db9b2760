#pragma once
// Cuts a mesh by a plane into two closed ones. Where the mesh has hidden walls between matters (its second
// submesh, see FoodMap.h), each new face shows the matters that lie there; else a part of the mesh's texture.
// Keeps its buffers: whoever cuts often keeps the cutter.
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/render/Mesh.h"
#include "toolkit/food/CutFaces.h"

namespace Toolkit {

struct CutLook {
  engine::Bounds whole;     // of the uncut thing: the picture of its inside is stretched over it
  bool horizontal = false;  // the cut runs along x, not along y
  bool flipped = false;     // the picture lies sideways in the texture
  engine::Vector2 offset{0.005f, 0.505f}, size{0.49f, 0.49f};  // where the picture lies
  bool fill = true;                                            // otherwise the halves stay open
  float recess = 0;                                            // how deep the faces lie in the halves
  float bulge = 0;                                             // how far their middles stand out

  // How a food shows its grain on that plane.
  static CutLook OfFood(const engine::Bounds& whole, const engine::Vector3& normal);
};

class MeshCutter {
 public:
  // `above` is where the normal points; a place is there when its part along the normal is greater than
  // `reach`. False when all lies on one side: then both stay as they were.
  bool Cut(const engine::MeshLists& mesh, const engine::Vector3& normal, float reach, const CutLook& look,
           engine::MeshLists& above, engine::MeshLists& below);

 private:
  // Numbers by pairs of numbers, quickly found and forgotten.
  class PairTable {
   public:
    void Clear(size_t expected);
    int& At(int a, int b);  // -1 when it is new
   private:
    struct Entry {
      uint64_t key;
      int value;
    };
    std::vector<Entry> entries_;
    size_t count_ = 0;
  };
  struct FacePoint {
    engine::Vector3 place;
    float depth;     // below 0: not known yet
    float lift = 0;  // how far it stands out of the halves
  };

  bool Measure(const engine::Vector3& normal, float reach);
  void Weld();
  void FindLoose();
  bool IsAbove(int submesh, int corner) const;
  void Divide(int submesh);
  void Split(int submesh, const int (&corners)[3], int lone, bool loneAbove);
  int PointBetween(int a, int b);
  uint32_t Copied(int half, int corner);
  uint32_t Between(int half, int a, int b, int point);
  void AddFaces(const engine::Vector3& normal, const CutLook& look);
  void AddCones(const engine::Vector3& normal, const CutLook& look);
  void LiftMiddle(const std::vector<CutFaces::Triangle>& triangles, const engine::Vector3& normal,
                  float bulge);
  void AddFacePoint(int half, int point, int matter, const engine::Vector3& normal, const CutLook& look);
  engine::Vector2 PictureAt(engine::Vector3 place, const CutLook& look) const;

  const engine::MeshLists* mesh_ = nullptr;
  engine::MeshLists* halves_[2] = {};  // above, below; none while only outlines are wanted
  bool hasWalls_ = false, hasLoose_ = false;
  engine::Vector3 right_, up_;  // on the plane
  std::vector<float> distances_;
  std::vector<int> same_, table_;  // the first vertex at each place
  std::vector<int> copies_[2];     // of each vertex in the halves
  std::vector<int> loose_;         // what a vertex belongs to
  std::vector<float> looseSides_;
  std::vector<FacePoint> points_;
  std::vector<std::pair<uint32_t, int>> wallEnds_[2];  // corners of walls on the plane, and their points
  PairTable pointsOfEdges_, cornersOfEdges_[2], cornersOfFaces_[2];
  CutFaces faces_;
};

}  // namespace Toolkit
