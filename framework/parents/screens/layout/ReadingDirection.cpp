/*
 * Walks the objects of a screen and mirrors those whose state doesn't match the language's
 * direction. m_Mirrored remembers what is turned already, so a repeated Apply changes nothing
 * twice and objects added since are caught up with. Each mirroring undoes itself when done again,
 * so the same code leads back to left-to-right.
 */
#include "framework/parents/screens/layout/ReadingDirection.h"

#include <algorithm>

#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/parents/screens/views/ViewListener.h"

using namespace engine;

namespace MirelStore {

void ReadingDirection::OnCreate() {
  ViewListener::Of(*this).ViewRepaintImpl = {this, [this](View&) { Apply(); }};
}

void ReadingDirection::Apply() { Turn(Owner(), TextUtil::ReadsRightToLeft()); }

static TextAnchor Mirrored(TextAnchor anchor) {
  int place = static_cast<int>(anchor);
  // Three anchors make a row: 3 becomes 3 + 2 - 0 = 5, 5 becomes 3, and the middle one, 4, stays.
  return static_cast<TextAnchor>(place / 3 * 3 + 2 - place % 3);
}

static void MirrorPlace(RectTransform& rect) {
  Vector2 min = rect.AnchorMin(), max = rect.AnchorMax(), pivot = rect.Pivot(),
          place = rect.AnchoredPosition();
  // The edges trade roles so that min stays below max: 0 to 0.25 becomes 0.75 to 1.
  rect.SetAnchors({1 - max.x, min.y}, {1 - min.x, max.y});
  rect.SetPivot({1 - pivot.x, pivot.y});
  rect.SetAnchoredPosition({-place.x, place.y});
}

static void MirrorContent(SceneObject& object, bool keepsOrder) {
  for (const Ref<Text>& text : object.GetAll<Text>()) text->SetAlignment(Mirrored(text->Alignment()));
  for (const Ref<LayoutGroup>& group : object.GetAll<LayoutGroup>()) {
    Padding padding = group->GetPadding();
    std::swap(padding.left, padding.right);
    group->SetPadding(padding);
    group->SetChildAlignment(Mirrored(group->ChildAlignment()));
  }
  if (keepsOrder || !object.Get<HorizontalLayoutGroup>()) return;
  std::vector<SceneObject*> children = object.Children();
  // Putting each in front of the last reverses the row: A B C ends as C B A. The loop runs over a
  // copy, as the order changes meanwhile.
  for (SceneObject* child : children) child->SetAsFirstSibling();
}

void ReadingDirection::Turn(SceneObject& object, bool rightToLeft) {
  RectTransform* rect = RectTransform::Of(&object);
  Ref<DirectionHint> hint = object.Get<DirectionHint>();
  bool stays = hint && hint->m_Kind == DirectionHint::Kind::Stays;
  // The same place in memory may belong to a new object.
  auto known = m_Mirrored.find(rect);
  // An entry counts while its Ref still holds; the address alone proves nothing.
  bool isMirrored = known != m_Mirrored.end() && known->second;
  if (rect && isMirrored != rightToLeft) {
    // The screen's own object keeps its place and turns its content alone.
    if (&object != &Owner()) MirrorPlace(*rect);
    MirrorContent(object, stays);
    if (hint && !stays) {
      Vector3 scale = object.LocalScale();
      object.SetLocalScale({-scale.x, scale.y, scale.z});
    }
    if (rightToLeft)
      m_Mirrored[rect] = Ref<RectTransform>(rect);
    else
      m_Mirrored.erase(rect);
  }
  // An object that stays has had its own place, alignment and padding mirrored by now; its
  // children are left alone.
  if (stays) return;
  std::vector<SceneObject*> children = object.Children();
  for (SceneObject* child : children) Turn(*child, rightToLeft);
}

}  // namespace MirelStore
