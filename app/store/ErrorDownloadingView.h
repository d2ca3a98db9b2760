#pragma once
// Says in one sentence why a module could not be downloaded. Everything that can be tapped closes it.
#include <string>

#include "framework/delivery/downloads/Downloadable.h"
#include "framework/parents/screens/views/ActionView.h"

namespace engine {
class Graphic;
}

namespace VornaletBundle {

class ErrorDownloadingView : public MirelStore::ActionView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const engine::Color& ColorVariant1() const { return m_ColorVariant1; }
  const engine::Color& ColorVariant2() const { return m_ColorVariant2; }

  MirelContentDownloader::DownloadError Error = MirelContentDownloader::DownloadError::UnknownError;
  engine::Color PrimaryColor;  // of the buttons and of the words that matter
  void InitializeDummyValues() override;
  void Repaint() override;

 protected:
  std::string GetBodyText() const override;
  void SetBodyText(const std::string& text) override;

 private:
  engine::Ref<engine::Graphic> m_CloseButtonUpGraphic, m_CloseButtonDownGraphic;
  engine::Color m_ColorVariant1, m_ColorVariant2;
};

}  // namespace VornaletBundle
