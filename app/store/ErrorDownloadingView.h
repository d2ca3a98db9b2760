#pragma once
// Says in one sentence why a module could not be downloaded. Everything that can be tapped closes it.
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "framework/mirelcontentdownloader/Downloadable.h"

namespace engine {
class Button;
class Graphic;
class Text;
}  // namespace engine

namespace VornaletBundle {

class ErrorDownloadingView : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const engine::Color& ColorVariant1() const { return m_ColorVariant1; }
  const engine::Color& ColorVariant2() const { return m_ColorVariant2; }

  MirelContentDownloader::DownloadError Error = MirelContentDownloader::DownloadError::UnknownError;
  engine::Color PrimaryColor;  // of the buttons and of the words that matter
  engine::Action BackAction, CloseAction;
  void Repaint();  // after any of these was set

  std::string GetBodyText() const;
  void SetBodyText(const std::string& text);

 private:
  void Wire(const engine::Ref<engine::Button>& button, const engine::Action& action);
  engine::Ref<engine::Graphic> m_CloseButtonUpGraphic, m_CloseButtonDownGraphic;
  engine::Color m_ColorVariant1, m_ColorVariant2;
  engine::Ref<engine::Button> m_BackButton, m_CloseButton, m_OverlayCloseButton;
  engine::Ref<engine::Text> m_BodyText;
};

}  // namespace VornaletBundle
