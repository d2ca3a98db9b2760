#pragma once
// Orders flat objects in front of and behind each other. Layers form a tree like their objects; each layer's
// children are stacked in front of it in sibling order, each as thick as its own subtree.
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace MirelCore {

class Layer : public engine::Component {
 public:
  static constexpr float Spacing = 0.125f;  // one slot; the smallest thickness
  // More depth is nearer to a camera that looks along +z.
  static engine::Vector3 Direction() { return {0, 0, -1}; }
  // While it is set, enabling and disabling layers leaves the tree as it is: RefreshTree puts it right
  // afterwards.
  static inline bool IsLayerRegistrationDisabled = false;

  engine::Event<Layer*> OnDepthDidChange;

  Layer* Parent();  // on the direct parent object; none without one
  Layer& Root();
  // Its place in the order of drawing, 0 for the root. Touch areas use it as their priority.
  int Rank();
  float Thickness() const;
  int ChildCount() const { return static_cast<int>(m_ChildList.size()); }
  Layer* GetChildAt(int index) const;  // none outside the list
  std::vector<Layer*> GetChildren() const { return m_ChildList; }
  bool Contains(const Layer* layer) const;
  int IndexOf(const Layer* layer) const;  // of a layer that is no child yet: where it would go

  void Add(Layer& layer) { Insert(ChildCount(), layer); }
  // Moves the layer's object below this one too. A negative index is the complement of an insertion position.
  void Insert(int index, Layer& layer);
  void Remove(Layer& layer);  // its object becomes a root

  static void RefreshTree(Layer& root);

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  void RegisterChild(Layer& child);
  void InsertChild(int index, Layer& layer);
  void RemoveChild(Layer& layer);
  void ChangeThicknessAt(int index, float delta);
  void ChangeLocalDepth(float delta);
  float LocalDepth() const;
  float LocalDepthAt(int index) const;
  void NotifyDepthDidChange();

  std::vector<Layer*> m_ChildList;  // in sibling order
  engine::Ref<Layer> m_Parent;
  float m_Thickness = 0;
};

}  // namespace MirelCore
