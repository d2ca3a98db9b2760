#pragma once
// Who is drawn in front of whom: what stands lower in the picture is nearer. The ghost, which flies, is also
// lifted onto furniture that it is behind, and knows when it is hidden.
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class DepthHandler : public LightComponentBase {
 public:
  struct Options {
    bool groundedObject = false;  // what is behind it can't sink below its feet
    float collisionThickness = 0.05f;
    std::vector<std::string> NeverBehindTags;  // objects that don't hide this one
    bool hiddenInFront = false;                // hides even those in front of it
    bool transparent = false;                  // one can be seen through it
  };
  // The area must be a box; its foot is where the thing stands.
  DepthHandler(engine::SceneObject* transform, CBArea* area, const Options& options);
  DepthHandler(engine::SceneObject* transform, CBArea* area, const Options& options, float pinnedDepth);
  ~DepthHandler() override;

  engine::Event<> OnSetDepth;
  void InitDepth();                      // by its feet
  void SetDepth(engine::Vector3 point);  // by a height, unless it is pinned
  void DepthCollide(engine::Vector3 movedToPos);
  void ForceToValue(float value);
  void ForceToAbsoluteFront() { ForceToValue(-2.1f); }
  void ForceToFront();  // of all that it touches now
  void StopForcingDepth() { depthForced_ = false; }
  void AddToList();
  void RemoveFromList();
  static void ClearAllDepthHandlers() { all_.clear(); }

  DepthHandler* GetOrigoBehindHandler() const { return origoBehindArea_; }
  bool IsDepthAreaBehindOther(const DepthHandler* other) const;
  bool IsOrigoBehindOther() const { return origoBehindOther_; }
  CBArea* GetAreaTest() const { return areaTest_.Get(); }
  bool IsTransparent() const { return options_.transparent; }
  engine::SceneObject* Transform() const { return myTransform.Get(); }

 private:
  float Feet() const;
  float Depth() const { return myTransform->Position().z; }
  void PutAtDepth(float z);
  void Resolve();
  bool Hides(DepthHandler& other);  // the other hides this one's middle
  engine::Ref<CBArea> areaTest_;
  Options options_;
  bool depthForced_ = false, origoBehindOther_ = false;
  std::vector<DepthHandler*> touching_, behind_;
  DepthHandler* origoBehindArea_ = nullptr;
  static inline std::vector<DepthHandler*> all_;
};

// Makes somebody larger the nearer he comes: from the edge of the floor down to the foot of the picture.
class SetScaleFromHeight : public LightComponentBase {
 public:
  // How large at the edge, and at the foot.
  SetScaleFromHeight(engine::SceneObject* transform, engine::Vector2 scales);
  ~SetScaleFromHeight() override;
  void FindFloorEdge();  // of the room that has just come, too
  void SetScale();

 private:
  engine::Delegate<void()> OnSwitchedRoom() { return {this, &SetScaleFromHeight::FindFloorEdge}; }
  engine::Vector2 scales_;
  float topEdge_ = 0, bottomEdge_ = 0;
  engine::Vector3 startScale_;
};

}  // namespace Hushwick
