#include "framework/base/scenes/Layer.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace MirelCore {

Layer* Layer::Parent() {
  if (!m_Parent)
    if (SceneObject* above = Owner().Parent()) m_Parent = above->Get<Layer>();
  return m_Parent.Get();
}

Layer& Layer::Root() {
  Layer* root = this;
  while (Layer* above = root->Parent()) root = above;
  return *root;
}

int Layer::Rank() {
  float depth = Dot(Owner().Position() - Root().Owner().Position(), Direction());
  return static_cast<int>(std::nearbyint(static_cast<double>(depth / Spacing)));
}

float Layer::Thickness() const { return std::max(m_Thickness, Spacing); }

Layer* Layer::GetChildAt(int index) const {
  return index >= 0 && index < ChildCount() ? m_ChildList[index] : nullptr;
}

bool Layer::Contains(const Layer* layer) const {
  return std::find(m_ChildList.begin(), m_ChildList.end(), layer) != m_ChildList.end();
}

int Layer::IndexOf(const Layer* layer) const {
  auto found = std::find(m_ChildList.begin(), m_ChildList.end(), layer);
  if (found == m_ChildList.end()) {
    int sibling = layer->Owner().SiblingIndex();
    found = std::find_if(m_ChildList.begin(), m_ChildList.end(),
                         [sibling](const Layer* child) { return child->Owner().SiblingIndex() > sibling; });
  }
  return static_cast<int>(found - m_ChildList.begin());
}

// --- Depth

float Layer::LocalDepth() const { return Dot(Owner().LocalPosition(), Direction()); }
float Layer::LocalDepthAt(int index) const {
  const Layer* child = GetChildAt(index);
  return child ? child->LocalDepth() : Thickness();
}

void Layer::ChangeLocalDepth(float delta) {
  Owner().SetLocalPosition(Owner().LocalPosition() + Direction() * delta);
  NotifyDepthDidChange();
}

// The whole subtree hears of it, parents first.
void Layer::NotifyDepthDidChange() {
  OnDepthDidChange(this);
  for (Layer* child : GetChildren()) child->NotifyDepthDidChange();
}

// Children after the index move; the layers above grow or shrink along, and push their later children in
// turn.
void Layer::ChangeThicknessAt(int index, float delta) {
  for (int i = index + 1; i < ChildCount(); ++i) m_ChildList[i]->ChangeLocalDepth(delta);
  m_Thickness = Thickness() + delta;
  Layer* above = Parent();
  if (above && above->Contains(this)) above->ChangeThicknessAt(above->IndexOf(this), delta);
}

// --- Tree

void Layer::Insert(int index, Layer& layer) {
  if (Layer* former = layer.Parent()) former->Remove(layer);
  index = std::min(index < 0 ? ~index : index, ChildCount());
  int sibling = Owner().ChildCount();
  if (Layer* before = GetChildAt(index - 1))
    sibling = before->Owner().SiblingIndex() + 1;
  else if (Layer* after = GetChildAt(index))
    sibling = after->Owner().SiblingIndex();
  layer.Owner().SetParent(&Owner());
  layer.Owner().SetSiblingIndex(sibling);
  // Being put below an active object may have registered it already, behind the others.
  RemoveChild(layer);
  InsertChild(index, layer);
  layer.m_Parent = this;
}

void Layer::Remove(Layer& layer) {
  if (layer.Parent() != this) return;
  RemoveChild(layer);
  layer.m_Parent = nullptr;
  layer.Owner().SetParent(nullptr);
}

void Layer::RegisterChild(Layer& child) {
  if (!Contains(&child)) InsertChild(IndexOf(&child), child);
}

// The new child takes the depth of the one that it displaces.
void Layer::InsertChild(int index, Layer& layer) {
  layer.ChangeLocalDepth(LocalDepthAt(index) - layer.LocalDepth());
  m_ChildList.insert(m_ChildList.begin() + index, &layer);
  ChangeThicknessAt(index, layer.Thickness());
}

void Layer::RemoveChild(Layer& layer) {
  if (!Contains(&layer)) return;
  int index = IndexOf(&layer);
  ChangeThicknessAt(index, -layer.Thickness());
  m_ChildList.erase(m_ChildList.begin() + index);
}

void Layer::OnEnable() {
  if (IsLayerRegistrationDisabled) return;
  Vector3 scale = Owner().LocalScale();
  Owner().SetLocalScale({scale.x, scale.y, 1});
  if (Layer* above = Parent()) above->RegisterChild(*this);
}

void Layer::OnDisable() {
  if (Layer* above = Parent(); above && !IsLayerRegistrationDisabled) above->RemoveChild(*this);
}

// Also while the tree is left as it is, nobody may keep a layer that is gone.
void Layer::OnDestroy() {
  if (m_Parent) std::erase(m_Parent->m_ChildList, this);
}

// Parents come first, so each layer is cleared before its children register. Plain objects lie at the depth
// of the layer above them.
void Layer::RefreshTree(Layer& root) {
  auto refresh = [](SceneObject& object, auto&& self) -> void {
    if (!object.IsActive()) return;
    if (Ref<Layer> layer = object.Get<Layer>()) {
      layer->m_ChildList.clear();
      layer->m_Parent = nullptr;
      layer->m_Thickness = 0;
      if (Layer* above = layer->Parent()) above->RegisterChild(*layer);
    } else {
      Vector3 place = object.LocalPosition();
      object.SetLocalPosition({place.x, place.y, 0});
    }
    for (int i = 0; i < object.ChildCount(); ++i) self(object.Child(i), self);
  };
  refresh(root.Owner(), refresh);
}

}  // namespace MirelCore
