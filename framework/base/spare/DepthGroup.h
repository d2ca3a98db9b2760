#pragma once
// Stacks flat objects: each member lies a step in front of the one that was added before it.
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace MirelUtils {

class DepthGroup;

class IDepthGroupElement {
 public:
  virtual ~IDepthGroupElement() = default;
  virtual engine::Ref<MirelUtils::DepthGroup> DepthGroup() const = 0;  // none: in no group
  virtual void SetDepthGroup(MirelUtils::DepthGroup* group) = 0;
  virtual engine::SceneObject& Transform() const = 0;
};

class DepthGroupElement : public engine::Component, public IDepthGroupElement {
 public:
  engine::Ref<MirelUtils::DepthGroup> DepthGroup() const override;
  void SetDepthGroup(MirelUtils::DepthGroup* group) override;
  engine::SceneObject& Transform() const override { return Owner(); }

 private:
  engine::Ref<MirelUtils::DepthGroup> m_DepthGroup;
};

class DepthGroup : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool IsElementContainer = false;  // members lie under the group's object
  bool CompactOnRemove = false;     // the others close up
  float Spacing = 0;

  engine::Event<DepthGroup*, IDepthGroupElement*> OnAddElement, OnRemoveElement, OnSetElementDepth;

  const std::vector<engine::Ref<IDepthGroupElement>>& Elements();  // the oldest first
  IDepthGroupElement* LastElement();
  float Back() const { return Owner().Position().z; }
  float Front();  // where the next member comes to lie

  void AddElement(const engine::Ref<IDepthGroupElement>& element);  // takes it out of the group that it is in
  void RemoveElement(const engine::Ref<IDepthGroupElement>& element);
  void CompactElements();

 private:
  void SetDepth(IDepthGroupElement& element, float depth);
  std::vector<engine::Ref<IDepthGroupElement>> m_Elements;
};

}  // namespace MirelUtils
