#pragma once
// Switches and choices that change stored preferences, or what the device allows the app.
#include <string>
#include <vector>

#include "framework/parents/area/DataProviders.h"

namespace MirelParentsArea {

class IProjectContentModel;

class IToggleDataProvider {
 public:
  virtual ~IToggleDataProvider() = default;
  virtual bool IsOn() const = 0;
  virtual void OnClick() = 0;
  engine::Delegate<void(bool)> SetToggleStateAction;  // shows the state
  void UpdateToggleState() const { SetToggleStateAction(IsOn()); }
};

// Turns a stored preference, 1 or 0.
class BooleanPlayerPrefToggleDataProvider : public engine::Component, public IToggleDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_PlayerPrefsKey", m_PlayerPrefsKey), f("m_DefaultValue", m_DefaultValue);
  }
  bool IsOn() const override;
  void OnClick() override;

 private:
  std::string m_PlayerPrefsKey;
  bool m_DefaultValue = true;
};

// The switches whose preferences the content model names. On, until somebody turns them off.
class ContentModelToggleDataProvider : public engine::Component, public IToggleDataProvider {
 public:
  bool IsOn() const override;
  void OnClick() override;

 private:
  virtual const char* Key(const IProjectContentModel& model) const = 0;
  std::string Key() const;  // empty without a model
};
class DownloadOverWifiOnlyToggleDataProvider : public ContentModelToggleDataProvider {
  const char* Key(const IProjectContentModel& model) const override;
};
class ShowBundlePromosToggleDataProvider : public ContentModelToggleDataProvider {
  const char* Key(const IProjectContentModel& model) const override;
};

enum class PermissionType { PhotoLibrary };
// The device asks once. Whoever changes his mind does it in the device's settings.
class PermissionToggleDataProvider : public engine::Component, public IToggleDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool IsOn() const override;
  void OnClick() override;

 private:
  PermissionType m_PermissionType = PermissionType::PhotoLibrary;
  bool m_GooglePlaySendToNativeSettings = false;
};

// --- Choices

struct DropdownOptionData {
  engine::Ref<LocalizedStringDefinition> m_LocalizedStringDefinition;
  std::string m_Identifier;
  void Fields(engine::FieldVisitor& f) {
    f("m_LocalizedStringDefinition", m_LocalizedStringDefinition), f("m_Identifier", m_Identifier);
  }
};

class IStringDropdownDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_DropdownOptionList", m_DropdownOptionList); }
  const std::vector<DropdownOptionData>& DropdownOptionList() const { return m_DropdownOptionList; }
  // The one that stands for what is stored, else the first.
  virtual DropdownOptionData SelectedDropdownOption() const;
  virtual void OnDropdownOptionClicked(const DropdownOptionData& option) = 0;

 private:
  virtual std::string CurrentIdentifier() const = 0;
  std::vector<DropdownOptionData> m_DropdownOptionList;
};

class PlayerPrefDropdownDataProvider : public IStringDropdownDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnDropdownOptionClicked(const DropdownOptionData& option) override;

 private:
  std::string CurrentIdentifier() const override;
  std::string m_PlayerPrefsKey;
};

// The language of the whole app. The choice comes before what the device says.
class ActiveLanguageHelper {
 public:
  static const std::vector<std::string>& GetLanguages();
  static std::string GetActiveLanguage();
};
class LanguageDropdownDataProvider : public IStringDropdownDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // The one that the app speaks, also when it can't be chosen.
  DropdownOptionData SelectedDropdownOption() const override;
  void OnDropdownOptionClicked(const DropdownOptionData& option) override;

 private:
  std::string CurrentIdentifier() const override { return ActiveLanguageHelper::GetActiveLanguage(); }
  std::vector<DropdownOptionData> m_OtherLanguages;
};

}  // namespace MirelParentsArea
