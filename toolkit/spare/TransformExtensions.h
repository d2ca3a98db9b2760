/*
 * Static helpers for object trees: searching by name, copying placement and converting between
 * spaces. The searches by pattern share one walk, PerformActionRecursively, which visits an object
 * before its children, and differ in what they keep of its result.
 */
#pragma once
// Finds objects by a pattern in their names, and puts one where another is.
//
//   TransformExtensions::FindAllMatchingRecursively(figure, "^Finger [0-9]")
#include <regex>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Toolkit {

struct TransformExtensions {
  using SceneObject = engine::SceneObject;
  using Vector3 = engine::Vector3;
  using Found = engine::Ref<SceneObject>;

  // --- Finding. Depth first, inactive ones too. An empty pattern finds nothing, a wrong one throws
  // std::regex_error.
  static std::vector<Found> FindAllMatchingRecursively(SceneObject& object, const std::string& expression,
                                                       bool includeThisTransform = false) {
    std::vector<Found> found;
    // An empty regular expression would match every name.
    if (expression.empty()) return found;
    const std::regex pattern(expression);
    PerformActionRecursively(object, [&](SceneObject& one) {
      // The pattern may match anywhere in a name: "Finger 1" also finds "Left Finger 12". Anchor
      // it with ^ and $ for whole names.
      if ((&one != &object || includeThisTransform) && std::regex_search(one.Name(), pattern))
        found.emplace_back(&one);
    });
    return found;
  }
  static Found FindMatchingRecursively(SceneObject& object, const std::string& expression,
                                       bool includeThisTransform = false) {
    // Gathers all matches before taking the first, so a hit near the top doesn't shorten the walk.
    const std::vector<Found> found = FindAllMatchingRecursively(object, expression, includeThisTransform);
    return found.empty() ? nullptr : found.front();
  }
  static Found FindMatchingInChildren(SceneObject& object, const std::string& expression) {
    // Searches the whole tree below and then passes over deeper matches, so a grandchild that
    // comes first doesn't hide a matching child.
    for (const Found& found : FindAllMatchingRecursively(object, expression))
      if (found->Parent() == &object) return found;
    return nullptr;
  }
  // The object itself and all below it.
  template <class F>
  static void PerformActionRecursively(SceneObject& object, const F& action, bool includeInactive = true) {
    // An inactive object ends its branch here: what is below it isn't visited either.
    if (!includeInactive && !object.IsActive()) return;
    action(object);
    // Walks over a copy of the list, so the action may give a child another parent without
    // upsetting the loop.
    for (SceneObject* child : std::vector<SceneObject*>(object.Children()))
      PerformActionRecursively(*child, action, includeInactive);
  }
  // An entry a child; none where it has no such component.
  template <class T>
  static std::vector<engine::Ref<T>> GetComponentsInImmediateChildren(const SceneObject& pivot) {
    std::vector<engine::Ref<T>> found;
    // Entries stay in step with the children's order, so check each before use.
    for (const SceneObject* child : pivot.Children()) found.push_back(child->Get<T>());
    return found;
  }

  // --- Placing
  static void ResetToPivot(SceneObject& object) {
    object.SetLocalPosition({});
    object.SetLocalRotation({});
    object.SetLocalScale(1);
  }
  static void ParentAndReset(SceneObject& object, SceneObject& parent) {
    // The parent comes first, as the reset values are relative to it.
    object.SetParent(&parent);
    ResetToPivot(object);
  }
  static void CopyTR(SceneObject& object, const SceneObject& other) {
    object.SetPosition(other.Position());
    object.SetRotation(other.Rotation());
  }
  static void CopyTRS(SceneObject& object, const SceneObject& other) {
    CopyTR(object, other);
    // Position and rotation are the world's, but this scale is local: under differently scaled
    // parents the two objects differ in size.
    object.SetLocalScale(other.LocalScale());
  }
  static void CopyTRSLossy(SceneObject& object, const SceneObject& other) {
    CopyTR(object, other);
    // The object's own parents still scale it on top of this.
    object.SetLocalScale(other.LossyScale());
  }

  // --- What is given in the space of one object, in that of another
  static Vector3 ConvertPointFrom(const SceneObject& from, const Vector3& point, const SceneObject& to) {
    // Goes by way of the world: out of `from`, then into `to`.
    return to.InverseTransformPoint(from.TransformPoint(point));
  }
  static Vector3 ConvertVectorFrom(const SceneObject& from, const Vector3& vector, const SceneObject& to) {
    return to.InverseTransformVector(from.TransformVector(vector));
  }
  static Vector3 ConvertDirectionFrom(const SceneObject& from, const Vector3& way, const SceneObject& to) {
    return to.InverseTransformDirection(from.TransformDirection(way));
  }
};

}  // namespace Toolkit
