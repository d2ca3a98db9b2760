#include "app/menu/highlights/Wordmark.h"

#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/text/TextMesh.h"

using namespace engine;

namespace Menu::MenuHighlights {

// The rim is the word again and again, along a circle that is drawn out downward: even all round, with a
// solid edge below.
void Wordmark::OnCreate() {
  constexpr int kCopies = 12;
  constexpr float kBehind = 0.1f;
  for (int i = 0; i < kCopies; ++i) {
    const float angle = 2 * kPi * (static_cast<float>(i) + 0.5f) / kCopies;
    const float down = std::sin(angle) < 0 ? rimWidth : 0;
    Write({rimWidth * std::cos(angle), rimWidth * std::sin(angle) - down, kBehind}, rim);
  }
  for (float x : {-rimWidth, 0.f, rimWidth}) Write({x, -rimWidth / 2, kBehind}, rim);
  Write({}, {1, 1, 1, 1});
}

void Wordmark::Write(const Vector3& at, const Color& color) const {
  Ref<SceneObject> object = SceneObject::Create(text, &Owner());
  object->SetLayer(Owner().Layer());
  object->SetLocalPosition(at);
  Ref<TextMesh> letters = object->Add<TextMesh>();
  letters->SetText(text);
  letters->SetStyle(FontStyle::kBold);
  letters->SetCharacterSize(size);
  letters->SetColor(color);
}

}  // namespace Menu::MenuHighlights
