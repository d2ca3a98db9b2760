#pragma once
// Finds out once whether the device is where the makers' own bundle host must not be used.
#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Routine.h"
#include "engine/scene/Asset.h"

namespace MirelCore::DownloadRegion {

class DownloadRegionOperation : public engine::Waitable {
 public:
  enum class DownloadRegion { Unknown, Restricted, NotRestricted };
  enum class OperationStatus { Unknown, Running, Complete };
  using Callback = engine::Delegate<void(DownloadRegionOperation&)>;
  static constexpr const char* Event_DownloadRegion = "Core Download Region Operation";
  static inline engine::Delegate<std::string()>
      GetDeviceRegionCodeFunc;  // without it the look-up service is asked

  // Without a component it is complete at once, and nobody is told.
  static std::shared_ptr<DownloadRegionOperation> Start(engine::Component* runner, int64_t expiresAt,
                                                        Callback onComplete);
  static bool IsRegionCodeInRestrictedRegion(const std::string& regionCode);

  bool KeepWaiting() override { return m_Status == OperationStatus::Running; }
  OperationStatus Status() const { return m_Status; }
  DownloadRegion Result() const { return m_Result; }
  bool IsExpired() const;

 private:
  static engine::Routine LookUp(std::shared_ptr<DownloadRegionOperation> self, Callback onComplete);
  std::string ReadAnswer(const std::string& text);  // gives what to report
  void Complete(const std::string& regionCode, const std::string& message, int64_t responseCode);

  OperationStatus m_Status = OperationStatus::Unknown;
  DownloadRegion m_Result = DownloadRegion::Unknown;
  int64_t m_ExpiresAt = 0;  // UTC, milliseconds; 0: never
};

class IpApiPrefs_Generated : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Address", m_Address), f("m_IpApiKey", m_IpApiKey); }
  static engine::Ref<IpApiPrefs_Generated> Instance();  // none when the store has none
  const std::string& Address() const { return m_Address; }
  const std::string& IpApiKey() const { return m_IpApiKey; }

 private:
  std::string m_Address, m_IpApiKey;
};

}  // namespace MirelCore::DownloadRegion
