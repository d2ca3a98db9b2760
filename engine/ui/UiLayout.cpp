/*
 * Collects rectangles whose layout has changed and places them anew in passes. MarkChanged climbs
 * to the outermost group that is affected and queues that root once; Run takes the queue and calls
 * RebuildNow, which measures and places the widths and then the heights. SizesOf is what turns the
 * wishes of several elements on one object into one set of sizes.
 */
#include "engine/ui/UiLayout.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

std::vector<Ref<RectTransform>> marked;
// Set by RebuildNow and read by MarkChanged, so that a root's own placement doesn't queue it
// again.
const RectTransform* arranged = nullptr;  // the root that is being placed

template <class T, class F>
void ForEachActive(const SceneObject& object, const F& f) {
  const std::vector<Component*>& components = object.Components();
  // Goes by index and asks for the size each time, so the loop holds if a call adds a component.
  for (size_t i = 0; i < components.size(); ++i)
    if (components[i]->Enabled() && !components[i]->Destroyed())
      if (auto found = dynamic_cast<T*>(components[i])) f(*found);
}

template <class T>
bool HasActive(const SceneObject& object) {
  bool has = false;
  ForEachActive<T>(object, [&](T&) { has = true; });
  return has;
}

bool Measure(const SceneObject& object, Axis axis) {
  if (!object.IsActive() || !(HasActive<ILayoutElement>(object) || HasActive<ILayoutGroup>(object)))
    return false;
  // Children come first because a parent may work out its size from theirs. An object with neither
  // element nor group ends the descent.
  for (SceneObject* child : object.Children()) Measure(*child, axis);
  ForEachActive<ILayoutElement>(
      object, [&](ILayoutElement& e) { axis == kHorizontal ? e.MeasureHorizontal() : e.MeasureVertical(); });
  return true;
}

void Place(const SceneObject& object, Axis axis) {
  if (!object.IsActive() || !RectTransform::Of(&object) || !HasActive<ILayoutController>(object)) return;
  auto place = [&](ILayoutController& c) { axis == kHorizontal ? c.PlaceHorizontal() : c.PlaceVertical(); };
  // The object's own size is settled before its groups share it out among the children.
  ForEachActive<ILayoutSelfController>(object, place);
  ForEachActive<ILayoutGroup>(object, place);
  for (size_t i = 0; i < object.Children().size(); ++i) Place(*object.Children()[i], axis);
}

int DepthOf(const SceneObject& object) {
  int depth = 0;
  for (const SceneObject* above = object.Parent(); above; above = above->Parent()) ++depth;
  return depth;
}

}  // namespace

LayoutSizes UiLayout::SizesOf(const RectTransform& rect, Axis axis) {
  struct Best {
    float value = 0;
    int priority = -2147483647 - 1;
    // The priority starts at the lowest int, so the first offer that isn't negative is taken.
    // After 30 at priority 0, an offer of 20 at priority 1 gives 20, while 20 at priority 0 leaves
    // 30. A negative offer doesn't raise the priority either.
    void Offer(float offered, int from) {
      if (offered < 0 || from < priority) return;
      value = from > priority ? offered : std::max(value, offered);
      priority = from;
    }
  } min, preferred, flexible;
  ForEachActive<ILayoutElement>(rect.Owner(), [&](const ILayoutElement& e) {
    int priority = e.LayoutPriority();
    min.Offer(axis == kHorizontal ? e.MinWidth() : e.MinHeight(), priority);
    preferred.Offer(axis == kHorizontal ? e.PreferredWidth() : e.PreferredHeight(), priority);
    flexible.Offer(axis == kHorizontal ? e.FlexibleWidth() : e.FlexibleHeight(), priority);
  });
  return {min.value, std::max(min.value, preferred.value), flexible.value};
}

void UiLayout::MarkChanged(RectTransform& rect, Cause cause) {
  RectTransform* root = &rect;
  for (SceneObject* above = rect.Owner().Parent(); above && HasActive<ILayoutGroup>(*above);
       above = above->Parent()) {
    RectTransform* next = RectTransform::Of(above);
    if (!next) break;
    root = next;
  }
  // Size changes caused by the running placement are dropped here; changed content still queues
  // the root for another pass.
  if (root->layoutQueued_ || (cause == Cause::kSize && root == arranged)) return;
  // With no group above and no controller on the object itself there is nothing to place.
  if (root == &rect && !HasActive<ILayoutController>(rect.Owner())) return;
  root->layoutQueued_ = true;
  marked.push_back(root);
}

void UiLayout::MarkChildrenChanged(const SceneObject* parent) {
  RectTransform* rect = RectTransform::Of(parent);
  if (rect && parent->IsActive() && HasActive<ILayoutGroup>(*parent)) MarkChanged(*rect);
}

void UiLayout::RebuildNow(RectTransform& root) {
  // The former root is put back at the end, so a rebuild may run inside another.
  const RectTransform* outer = std::exchange(arranged, &root);
  try {
    for (Axis axis : {kHorizontal, kVertical}) {
      Measure(root.Owner(), axis);
      Place(root.Owner(), axis);
    }
  } catch (...) {
    ReportException(&root);
  }
  arranged = outer;
}

void UiLayout::Run() {
  // Placing one may change others; what doesn't come to rest goes on in the next frame.
  for (int pass = 0; pass < 10 && !marked.empty(); ++pass) {
    std::vector<std::pair<int, Ref<RectTransform>>> now;
    // The queue is emptied and the flags are lowered before any placing, so marks made meanwhile
    // go into the next pass.
    for (const Ref<RectTransform>& rect : std::exchange(marked, {})) {
      if (!rect) continue;
      rect->layoutQueued_ = false;
      now.emplace_back(DepthOf(rect->Owner()), rect);
    }
    // Outer roots go first, as placing them may resize the inner ones.
    std::stable_sort(now.begin(), now.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    for (auto& [depth, rect] : now)
      if (rect && rect->Owner().IsActive()) RebuildNow(*rect);
  }
}

}  // namespace engine
