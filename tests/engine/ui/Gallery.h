/*
 * Builds ready widgets under a parent from a rectangle, words and colours. Place makes a bare
 * rectangle, Panel gives it the shared round sprite and Label gives it text; the Make functions
 * stack these into a button, slider, toggle, field, dropdown or list, and add the component that
 * runs the widget once its parts exist. Places count from the parent's upper left corner, y
 * downwards. Children are made from back to front, as later siblings lie on top.
 */
#pragma once
// One of each widget, made in code.
#include <cmath>

#include "engine/ui/Button.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Shadow.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/UiTest.h"

namespace gallery {

using namespace engine;

inline constexpr Color kInk{0.17f, 0.14f, 0.25f}, kSun{1, 0.78f, 0.27f}, kCoral{1, 0.49f, 0.42f},
    kSky{0.24f, 0.61f, 0.91f}, kPaper{1, 1, 1}, kShade{0.93f, 0.92f, 0.95f}, kLeaf{0.35f, 0.7f, 0.41f};

// A white disc, sliced so that it makes rectangles with round corners.
inline Ref<Sprite> Round() {
  constexpr int kSize = 32;
  // Made on the first call and kept, so all panels share one sprite and texture.
  static Ref<Sprite> sprite;
  if (sprite) return sprite;
  auto texture = MakeAsset<Texture>(kSize, kSize);
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x) {
      float dx = static_cast<float>(x) - 15.5f, dy = static_cast<float>(y) - 15.5f;
      // Full up to 15 from the centre and nothing from 16 on, which softens the rim: at (0, 15)
      // the distance is 15.51, so alpha is 0.49 and the byte 125.
      float alpha = Clamp01(16 - std::sqrt(dx * dx + dy * dy));
      texture->SetPixel(x, y, {255, 255, 255, static_cast<uint8_t>(alpha * 255)});
    }
  texture->Apply();
  // Borders of 15 on each side of 32 pixels leave 2 in the middle to stretch, so the corners stay
  // round at larger sizes.
  return sprite = MakeAsset<Sprite>(texture, Rect(), Vector2(0.5f, 0.5f), 100.0f, Vector4(15, 15, 15, 15));
}

inline RectTransform& Place(const std::string& name, SceneObject& parent, Rect place) {
  Ref<RectTransform> rect = RectTransform::Create(name, &parent);
  rect->SetInsetAndSize(Edge::kLeft, place.x, place.width);
  rect->SetInsetAndSize(Edge::kTop, place.y, place.height);  // from the top, as one reads
  return *rect;
}

inline Image& Panel(const std::string& name, SceneObject& parent, Rect place, const Color& color) {
  Ref<Image> image = Place(name, parent, place).Owner().Add<Image>();
  image->SetSprite(Round());
  image->SetType(ImageType::kSliced);
  image->SetColor(color);
  return *image;
}

inline Text& Label(SceneObject& parent, Rect place, const std::string& words, int size,
                   const Color& color = kInk, TextAnchor anchor = TextAnchor::kMiddleCenter) {
  Ref<Text> text = Place("Text", parent, place).Owner().Add<Text>();
  text->SetText(words);
  text->SetFontSize(size);
  text->SetColor(color);
  text->SetAlignment(anchor);
  // Words are only seen: the graphic below them is the one a finger finds.
  text->SetRaycastTarget(false);
  return *text;
}

inline Button& MakeButton(SceneObject& parent, Rect place, const std::string& words, const Color& color) {
  Image& image = Panel(words, parent, place, color);
  image.Owner().Add<Shadow>()->SetEffectDistance({0, -4});
  Label(image.Owner(), {0, 0, place.width, place.height}, words, 20, kPaper);
  return *image.Owner().Add<Button>();
}

inline Slider& MakeSlider(SceneObject& parent, Rect place) {
  Image& track = Panel("Slider", parent, place, kShade);
  Image& fill = Panel("Fill", track.Owner(), {0, 0, 0, 0}, kLeaf);
  fill.GetRectTransform().Fill();
  RectTransform& room = Place("Handle Room", track.Owner(), {0, 0, 0, 0});
  room.Fill();
  Image& handle = Panel("Handle", room.Owner(), {0, 0, 0, 0}, kInk);
  Ref<Slider> slider = track.Owner().Add<Slider>();
  slider->SetFillRect(&fill.GetRectTransform());
  slider->SetHandleRect(&handle.GetRectTransform());
  // Counted from the anchors: where left and right anchor meet, the handle is 30 wide, and where
  // the others span the room it stands out 8 above and below.
  handle.GetRectTransform().SetOffsets({-15, -8}, {15, 8});
  return *slider;
}

inline Toggle& MakeToggle(SceneObject& parent, Rect place, const Color& color) {
  Image& box = Panel("Toggle", parent, place, kShade);
  Image& check = Panel("Check", box.Owner(), {0, 0, 0, 0}, color);
  check.GetRectTransform().Fill(6);
  check.SetRaycastTarget(false);
  Ref<Toggle> toggle = box.Owner().Add<Toggle>();
  toggle->SetCheckGraphic(&check);
  return *toggle;
}

inline InputField& MakeField(SceneObject& parent, Rect place, const std::string& hint) {
  Image& box = Panel("Field", parent, place, kShade);
  // Hint and typed text share this rectangle, 12 in from either side: a field 200 wide leaves 176.
  Rect inside{12, 0, place.width - 24, place.height};
  Text& placeholder = Label(box.Owner(), inside, hint, 20, {0.6f, 0.58f, 0.66f}, TextAnchor::kMiddleLeft);
  Text& text = Label(box.Owner(), inside, "", 20, kInk, TextAnchor::kMiddleLeft);
  Ref<InputField> field = box.Owner().Add<InputField>();
  field->SetTextComponent(&text);
  field->SetPlaceholder(&placeholder);
  return *field;
}

inline Dropdown& MakeDropdown(SceneObject& parent, Rect place, const std::vector<std::string>& options) {
  Image& box = Panel("Dropdown", parent, place, kShade);
  Text& caption =
      Label(box.Owner(), {12, 0, place.width - 24, place.height}, "", 20, kInk, TextAnchor::kMiddleLeft);
  // Lies below the box with a gap of 4, as y counts downwards from the box's top.
  Image& list = Panel("Template", box.Owner(), {0, place.height + 4, place.width, 120}, kPaper);
  list.Owner().Add<Outline>()->SetEffectColor(kShade);
  RectTransform& content = Place("Content", list.Owner(), {0, 0, place.width, 36});
  Image& row = Panel("Item", content.Owner(), {4, 2, place.width - 8, 32}, kPaper);
  Ref<DropdownItem> item = row.Owner().Add<DropdownItem>();
  // Made before the label, so that it lies behind the words.
  Image& mark = Panel("Mark", row.Owner(), {0, 0, place.width - 8, 32}, kSun);
  mark.SetRaycastTarget(false);
  item->m_Checkmark = &mark;
  item->m_Text = &Label(row.Owner(), {8, 0, place.width - 24, 32}, "", 18, kInk, TextAnchor::kMiddleLeft);
  Ref<Dropdown> dropdown = box.Owner().Add<Dropdown>();
  dropdown->SetTemplate(&list.GetRectTransform());
  // Switched off when all its parts are made, so the dropdown starts out closed.
  list.Owner().SetActive(false);
  dropdown->SetCaptionText(&caption);
  for (const std::string& option : options) dropdown->AddOption(option);
  return *dropdown;
}

inline ScrollRect& MakeList(SceneObject& parent, Rect place, int rows) {
  Image& box = Panel("List", parent, place, kShade);
  // Cuts off the rows that reach beyond the box, along its round corners.
  box.Owner().Add<Mask>();
  RectTransform& content = Place("Content", box.Owner(), {0, 0, place.width, 0});
  // The upper edge is held, so the content grows downwards as the fitter sets its height: three
  // rows take 8 + 3 * 40 + 2 * 6 + 8 = 148.
  content.SetPivot({0.5f, 1});
  Ref<VerticalLayoutGroup> group = content.Owner().Add<VerticalLayoutGroup>();
  group->SetPadding({8, 8, 8, 8});
  group->SetSpacing(6);
  group->SetChildForceExpandHeight(false);
  content.Owner().Add<ContentSizeFitter>()->SetVerticalFit(FitMode::kPreferredSize);
  for (int i = 0; i < rows; ++i) {
    Image& row = Panel("Row " + std::to_string(i), content.Owner(), {0, 0, 0, 0}, i % 2 ? kPaper : kSun);
    row.Owner().Add<LayoutElement>()->SetPreferredHeight(40);
    Text& text = Label(row.Owner(), {0, 0, 0, 0}, "Row " + std::to_string(i), 18);
    text.GetRectTransform().Fill();
  }
  Ref<ScrollRect> scroll = box.Owner().Add<ScrollRect>();
  scroll->SetHorizontal(false);
  scroll->SetContent(&content);
  return *scroll;
}

}  // namespace gallery
