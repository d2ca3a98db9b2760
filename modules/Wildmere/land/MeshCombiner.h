#pragma once
// Plants of one segment: those that rest are drawn as one mesh, the others one by one.
#include <vector>

#include "engine/render/Renderer.h"
#include "modules/Wildmere/land/CollisionCircle.h"

namespace Wildmere {

class MeshCombiner;

const engine::Ref<engine::Mesh>& ShadowDisc();  // upright; of radius 1

class NatureObjectInstance : public CollisionRefObject {
 public:
  ~NatureObjectInstance() override;
  engine::Vector3 Positions, Scale{1, 1, 1};
  engine::Quaternion Rotation;
  bool IsResting = false;
  virtual const engine::Ref<engine::Mesh>& GetMesh() const = 0;
  virtual bool VisibleInOverView() const { return true; }
  virtual float ShadowRadius() const { return 0; }  // at its full size
  virtual float ViewScale() const { return 1; }     // some are seen larger from above
  engine::Matrix4 Place() const { return engine::Matrix4::Compose(Positions, Rotation, Scale * ViewScale()); }
  engine::Matrix4 ShadowPlace() const;

 private:
  friend class MeshCombiner;
  MeshCombiner* combiner_ = nullptr;  // that draws it
};

class MeshCombiner {
 public:
  ~MeshCombiner();
  void Add(NatureObjectInstance& plant);  // until that is destroyed
  void GroundChanged() { isOld_ = true; }
  void Draw(bool isOverView, engine::MeshRenderer& plants, engine::MeshRenderer& shadows);  // every frame

 private:
  friend class NatureObjectInstance;
  struct Entry {
    NatureObjectInstance* plant;
    bool isCombined = false;
  };
  bool IsSeen(const Entry& entry) const { return !isOverView_ || entry.plant->VisibleInOverView(); }
  std::vector<Entry> plants_;
  bool isOld_ = true, isOverView_ = true;
};

}  // namespace Wildmere
