/*
 * A tap copies the template's list, fills it with a row for each option and lays a clear button
 * over the screen, one sorting step beneath the list. A tap on a row sets the value and then
 * closes the list; a tap on the blocker only closes it. Both end in Close, which destroys list and
 * blocker together. The caption is written anew whenever the options or the value change.
 */
#include "engine/ui/Dropdown.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Raycaster.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// Above everything that a screen puts on its canvases.
static constexpr int kListOrder = 30000;

void DropdownItem::Fields(FieldVisitor& f) {
  Selectable::Fields(f);
  f("m_Text", m_Text);
  f("m_Image", m_Image);
  f("m_Checkmark", m_Checkmark);
}

void DropdownItem::Setup(Dropdown& dropdown, int index) {
  dropdown_ = &dropdown;
  index_ = index;
  const DropdownOption& option = dropdown.Options()[index];
  if (m_Text) m_Text->SetText(option.m_Text);
  if (m_Image) m_Image->SetSprite(option.m_Image);
  if (m_Image) m_Image->SetEnabled(static_cast<bool>(option.m_Image));
  if (m_Checkmark) m_Checkmark->SetEnabled(dropdown.Value() == index);
}

void DropdownItem::OnPointerClick(PointerEvent&) {
  if (!dropdown_ || !IsInteractable()) return;
  // Listeners of OnValueChanged run inside SetValue and may destroy the drop-down or this row. The
  // local reference doesn't depend on the row and is tested again before closing. Tapping the row
  // already chosen tells nobody but still closes the list.
  Ref<Dropdown> dropdown = dropdown_;
  dropdown->SetValue(index_);
  if (dropdown) dropdown->Close();
}

void Dropdown::Fields(FieldVisitor& f) {
  Selectable::Fields(f);
  f("m_Template", m_Template);
  f("m_CaptionText", m_CaptionText);
  f("m_CaptionImage", m_CaptionImage);
  f("m_Options", m_Options);
  f("m_Value", m_Value);
  f("m_OnValueChanged", OnValueChanged);
}

void Dropdown::OnLoaded() {
  Selectable::OnLoaded();
  ShowCaption();
}

void Dropdown::OnEnable() {
  Selectable::OnEnable();
  if (m_Template) m_Template->Owner().SetActive(false);
  ShowCaption();
}

void Dropdown::OnDisable() {
  Close();
  Selectable::OnDisable();
}

// --- What is chosen

void Dropdown::SetOptions(std::vector<DropdownOption> options) {
  m_Options = std::move(options);
  // With three options a value of 5 becomes 2, and -1 stays -1. With no options both limits are 0,
  // so the value becomes 0. OnValueChanged isn't called for this.
  m_Value = Clamp(m_Value, m_Options.empty() ? 0 : -1, std::max(0, static_cast<int>(m_Options.size()) - 1));
  ShowCaption();
}

void Dropdown::AddOption(const std::string& text) {
  m_Options.push_back({text, nullptr});
  ShowCaption();
}

void Dropdown::Set(int value, bool tell) {
  // With no options both limits are -1. Listeners are called last, when value and caption already
  // agree.
  value = Clamp(value, -1, static_cast<int>(m_Options.size()) - 1);
  if (value == m_Value) return;
  m_Value = value;
  ShowCaption();
  if (tell) OnValueChanged(m_Value);
}

void Dropdown::SetCaptionText(Ref<Text> text) {
  m_CaptionText = std::move(text);
  ShowCaption();
}

// A value that is no valid index, such as -1, shows the empty option: its text is blank and the
// caption's image is switched off.
void Dropdown::ShowCaption() {
  static const DropdownOption none;
  bool chosen = m_Value >= 0 && m_Value < static_cast<int>(m_Options.size());
  const DropdownOption& option = chosen ? m_Options[m_Value] : none;
  if (m_CaptionText) m_CaptionText->SetText(option.m_Text);
  if (!m_CaptionImage) return;
  m_CaptionImage->SetSprite(option.m_Image);
  m_CaptionImage->SetEnabled(static_cast<bool>(option.m_Image));
}

// --- The list

void Dropdown::Open() {
  if (IsOpen() || !IsActiveAndEnabled() || !IsInteractable()) return;
  Canvas* canvas = GetCanvas();
  // The template is kept inactive, so the search for its item has to include inactive objects.
  if (!m_Template || !canvas || !m_Template->GetBelow<DropdownItem>(Inactive::kInclude)) {
    Log::Error("The drop-down has no canvas, or no template with an item in it.", this);
    return;
  }
  list_ = Instantiate(&m_Template->Owner(), m_Template->Owner().Parent());
  list_->SetName("Dropdown List");
  FillList(*RectTransform::Of(list_.Get()));
  list_->SetActive(true);
  auto above = list_->GetOrAdd<Canvas>();
  above->SetOverrideSorting(true);
  above->SetSortingOrder(kListOrder);
  list_->GetOrAdd<CanvasRaycaster>();
  // IsOpen looks at the blocker, so the list counts as open only from here on.
  MakeBlocker(canvas->Root().Owner());
}

// The upper edge stays.
static void SetHeightFromTop(RectTransform& rect, float height) {
  // Going from a height of 100 to 160 moves the lower edge down by 60; a smaller height moves it
  // up.
  rect.SetOffsetMin(rect.OffsetMin() - Vector2(0, height - rect.Height()));
}

void Dropdown::FillList(RectTransform& list) {
  Ref<DropdownItem> first = list.GetBelow<DropdownItem>(Inactive::kInclude);
  RectTransform& row = first->GetRectTransform();
  RectTransform* content = RectTransform::Of(row.Owner().Parent());
  // The margin is what the content has beyond one row: a content of 50 with a row of 40 leaves 10.
  float height = row.Height(), margin = content->Height() - height;
  // The rows hang from the upper edge, so that they stay there when the content grows.
  Rect place = row.RectIn(content->Owner()), room = content->GetRect();
  // The inset is the content's upper edge minus the row's, both in the content's space: edges at
  // 50 and 45 give 5.
  row.SetInsetAndSize(Edge::kTop, room.y + room.height - place.y - place.height, height);
  int count = static_cast<int>(m_Options.size());
  for (int i = 0; i < count; ++i) {
    // The copied list's own row serves the first option, and the others are copies of it. Setup
    // then overwrites what a copy took over from that row. With rows 40 high, the third hangs 80
    // below the first.
    Ref<DropdownItem> item = i == 0 ? first : Instantiate(first, &content->Owner());
    item->Owner().SetName("Item " + std::to_string(i) + ": " + m_Options[i].m_Text);
    item->Owner().SetActive(true);
    item->GetRectTransform().SetAnchoredPosition(row.AnchoredPosition() -
                                                 Vector2(0, height * static_cast<float>(i)));
    item->Setup(*this, i);
  }
  if (count == 0) row.Owner().SetActive(false);

  // No higher than its rows need; above the drop-down when there is no room below.
  float whole = height * static_cast<float>(std::max(1, count)) + margin;
  // Three rows of 40 and a margin of 10 need 130: a list of 200 shrinks to that, one of 100 keeps
  // its height. If the rows lie directly in the list, only the last call below sets its height.
  if (content != &list) SetHeightFromTop(list, std::min(list.Height(), whole));
  RectTransform& root = GetCanvas()->Root().GetRectTransform();
  if (list.RectIn(root.Owner()).y < root.GetRect().y) {
    // Mirrors the list vertically about its parent's middle. Anchors at 0, a pivot of 1 and a
    // position of -2 become 1, 0 and 2, which turns hanging below into standing above. Mirrored
    // anchors change order, 0.2 and 0.7 becoming 0.8 and 0.3, so they are sorted again.
    Vector2 min = list.AnchorMin(), max = list.AnchorMax(), pivot = list.Pivot(),
            at = list.AnchoredPosition();
    min.y = 1 - min.y;
    max.y = 1 - max.y;
    list.SetAnchors({min.x, std::min(min.y, max.y)}, {max.x, std::max(min.y, max.y)});
    list.SetPivot({pivot.x, 1 - pivot.y});
    list.SetAnchoredPosition({at.x, -at.y});
  }
  SetHeightFromTop(*content, whole);
}

void Dropdown::MakeBlocker(SceneObject& root) {
  Ref<RectTransform> blocker = RectTransform::Create("Blocker", &root);
  blocker->Fill();
  blocker_ = &blocker->Owner();
  auto canvas = blocker_->Add<Canvas>();
  canvas->SetOverrideSorting(true);
  canvas->SetSortingOrder(kListOrder - 1);
  blocker_->Add<CanvasRaycaster>();
  // Invisible, but it gives touches something to land on.
  blocker_->Add<Image>()->SetColor(Color::Clear());
  blocker_->Add<Button>()->OnClick.Add(this, &Dropdown::Close);
}

// OnDisable calls this without asking whether a list is open, so it must also work when there is
// none.
void Dropdown::Close() {
  Destroy(list_);
  Destroy(blocker_);
  list_ = blocker_ = nullptr;
}

}  // namespace engine
