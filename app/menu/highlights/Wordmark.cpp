#include "app/menu/highlights/Wordmark.h"

#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/text/TextMesh.h"

using namespace engine;

namespace Menu::MenuHighlights {

void Wordmark::OnCreate() {
  constexpr int kCopies = 8;
  constexpr float kBehind = 0.1f;
  Write({0, -2 * rimWidth, 2 * kBehind}, rim);
  for (int i = 0; i < kCopies; ++i) {
    const float angle = 2 * kPi * static_cast<float>(i) / kCopies;
    Write({rimWidth * std::cos(angle), rimWidth * std::sin(angle), kBehind}, rim);
  }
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
