/*
 * Keeps members in the order they joined and gives each newcomer a z one Spacing below the last
 * member's, or the group's own z when it is empty. Events fire after the list and the depths have
 * been updated. Destroyed members drop out when Elements() is called.
 */
#include "framework/base/spare/DepthGroup.h"

#include <algorithm>

#include "engine/core/Fields.h"

using namespace engine;

namespace MirelUtils {

Ref<DepthGroup> DepthGroupElement::DepthGroup() const { return m_DepthGroup; }
void DepthGroupElement::SetDepthGroup(MirelUtils::DepthGroup* group) { m_DepthGroup = group; }

void DepthGroup::Fields(FieldVisitor& f) {
  f("IsElementContainer", IsElementContainer);
  f("CompactOnRemove", CompactOnRemove);
  f("Spacing", Spacing);
}

const std::vector<Ref<IDepthGroupElement>>& DepthGroup::Elements() {
  std::erase(m_Elements, nullptr);  // members that were destroyed
  return m_Elements;
}

IDepthGroupElement* DepthGroup::LastElement() {
  return Elements().empty() ? nullptr : m_Elements.back().Get();
}

float DepthGroup::Front() {
  IDepthGroupElement* last = LastElement();
  return last ? last->Transform().Position().z - Spacing : Back();
}

void DepthGroup::SetDepth(IDepthGroupElement& element, float depth) {
  element.Transform().SetPosition({element.Transform().Position().XY(), depth});
  OnSetElementDepth(this, &element);
}

void DepthGroup::AddElement(const Ref<IDepthGroupElement>& element) {
  // Leaving comes first: if the element rejoins this same group, Front() must not count its old
  // place.
  if (Ref<DepthGroup> old = element->DepthGroup()) old->RemoveElement(element);
  float depth = Front();
  m_Elements.push_back(element);
  element->SetDepthGroup(this);
  SetDepth(*element, depth);
  if (IsElementContainer) element->Transform().SetParent(&Owner());
  OnAddElement(this, element.Get());
}

void DepthGroup::RemoveElement(const Ref<IDepthGroupElement>& element) {
  auto place = std::find(m_Elements.begin(), m_Elements.end(), element);
  if (place == m_Elements.end()) return;
  if (IsElementContainer && element->Transform().Parent() == &Owner())
    element->Transform().SetParent(Owner().Parent());
  m_Elements.erase(place);
  element->SetDepthGroup(nullptr);
  // With the group at z 10 and Spacing 1, removing the middle one of 10, 9, 8 brings the last to
  // 9. Uncompacted, it stays at 8 and the next newcomer gets 7.
  if (CompactOnRemove) CompactElements();
  OnRemoveElement(this, element.Get());
}

void DepthGroup::CompactElements() {
  float depth = Back();
  // Walks a copy, because a handler of OnSetElementDepth may add or remove members during the
  // loop.
  for (const Ref<IDepthGroupElement>& element : std::vector(Elements())) {
    SetDepth(*element, depth);
    depth -= Spacing;
  }
}

}  // namespace MirelUtils
