#pragma once
// Holds what the server told about the flows, for ten minutes; and what to do without it.
#include <memory>
#include <optional>
#include <string>

#include "framework/parents/flows/requests/DefineFlowOperation.h"

namespace MirelStore {

class IConfigModel {
 public:
  using Operation = std::shared_ptr<IDefineFlowOperation>;
  virtual ~IConfigModel() = default;
  // The copy to use while there is no answer.
  engine::Delegate<std::optional<StoreDefineFlow>()> GetDefaultDefineFlowFunc;

  // The request that is under way or done. All who ask share one; it begins with the first.
  Operation DefineFlow();
  const Operation& DefineFlowOp() const { return m_DefineFlowOperation; }  // may be none
  void ClearData();
  bool HasExpiredData() const;  // old, or failed

  // None without an answer and without a copy.
  std::optional<MirelStore::SettingsFlow> SettingsFlow();
  std::optional<MirelStore::UpdateVersionFlow> UpdateVersionFlow();
  std::optional<MirelStore::ABTestListConfiguration> ABTestListConfiguration();
  std::optional<MirelStore::PortfolioConfiguration> PortfolioConfiguration();

  // The newest version that parents were told about; empty: none.
  virtual std::string LastUpdateVersionDisplayed() const = 0;
  virtual void SetLastUpdateVersionDisplayed(const std::string& version) = 0;

 protected:
  virtual Operation CreateDefineFlowOperation() = 0;

 private:
  template <class Section>
  std::optional<Section> Get(Section StoreDefineFlow::*section, const char* name);
  Operation m_DefineFlowOperation;
  std::optional<StoreDefineFlow> m_DefaultStoreDefineFlow;
};

class ConfigModel : public IConfigModel {
 public:
  explicit ConfigModel(std::string serverUrl) : m_ServerUrl(std::move(serverUrl)) {}
  std::string LastUpdateVersionDisplayed() const override;
  void SetLastUpdateVersionDisplayed(const std::string& version) override;
  static std::string LastUpdateVersionDisplayedKey();

 protected:
  Operation CreateDefineFlowOperation() override;

 private:
  std::string m_ServerUrl;
};

}  // namespace MirelStore
