#pragma once
// Small settings that content and flows refer to.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

namespace MirelStore {

// What a link into the app says to get somewhere.
class DeepLinkDefinition : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_DeepLinkIdentifier", m_DeepLinkIdentifier); }
  const std::string& DeepLinkIdentifier() const { return m_DeepLinkIdentifier; }

 private:
  std::string m_DeepLinkIdentifier;
};

// A web page, and what analytics calls the link to it.
class UrlDefinition : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Url", m_Url), f("m_AnalyticLinkName", m_AnalyticLinkName);
  }
  const std::string& Url() const { return m_Url; }
  const std::string& AnalyticLinkName() const { return m_AnalyticLinkName; }

 private:
  std::string m_Url, m_AnalyticLinkName;
};

// On a platform's settings template: what differs from the store's own settings there.
class MirelStoreOptions : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_ProductLine", m_ProductLine), f("m_ClientId", m_ClientId);
  }
  const std::string& ProductLine() const { return m_ProductLine; }
  const std::string& ClientId() const { return m_ClientId; }

 private:
  std::string m_ProductLine, m_ClientId;
};

class MirelStoreOptionsUtil {
 public:
  static engine::Ref<MirelStoreOptions> GetCurrentOptions();  // none when the platform has none
  static std::string ShortIdentifier();                       // the product's
};

}  // namespace MirelStore
