#pragma once
// The pages of a carousel, as a template lists them.
#include <optional>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "framework/delivery/platform/Platform.h"

namespace MirelStore {

class IPageProvider : public engine::Component {
 public:
  using Pages = std::vector<engine::Ref<engine::SceneObject>>;
  virtual const Pages& GetPages() = 0;
};

class SerializedPageProviderComponent : public IPageProvider {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Pages", m_Pages); }
  const Pages& GetPages() override { return m_Pages; }

 protected:
  Pages m_Pages;
};

// On a page: the platforms that it is for.
class ToggleObjectForPlatform : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Platforms", m_Platforms); }
  bool IsPlatformSupported(MirelPlatform::Platform platform) const;

 private:
  std::vector<MirelPlatform::Platform> m_Platforms;
};

// Only those for this platform that nobody on them objects to. It looks once.
class SerializedSupportedPlatformPageProviderComponent : public SerializedPageProviderComponent {
 public:
  const Pages& GetPages() override;
  static bool IsPageSupported(const engine::SceneObject& page);

 private:
  std::optional<Pages> m_SupportedPages;
};

}  // namespace MirelStore
