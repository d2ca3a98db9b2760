#pragma once
// The scenes between the menu and a module, and the one that says why a module could not be opened.
#include <string>

#include "engine/core/Math.h"
#include "framework/app/toys/ContentLoader.h"
#include "framework/play/navigation/SceneController.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
namespace MirelLocalization {
class LocalizedStringReference;
}

namespace VornaletApp {

class NavigateToContentSceneController : public MirelNavigation::SceneController {};
class NavigateToProjectSceneController : public MirelNavigation::SceneController {};

class NavigateToErrorSceneController : public MirelNavigation::SceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  void SetText(const std::string& text);
  void Retry();
  void Close();

 private:
  std::string TextFor(ContentLoaderError error) const;
  engine::Color m_TextHighlightColor{1, 1, 1, 1};
  engine::Ref<engine::Button> m_CloseButton, m_RetryButton;
  engine::Ref<engine::Text> m_ErrorText;
  engine::Ref<MirelLocalization::LocalizedStringReference> m_LocalizedStringReference;
};

}  // namespace VornaletApp
