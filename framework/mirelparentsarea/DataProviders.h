/*
 * Keeps what a view element needs apart from who supplies it. A view element asks for one of the
 * abstract interfaces and works with whichever component implements it. One component may
 * implement several, as the navigation button supplies both its label and its click. The strings
 * in the Fields methods are the names under which the visitor meets the members.
 */
#pragma once
// What view elements ask of their configuration elements, and the providers that content can set up by
// itself.
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "framework/mirellocalization/LocalizedStringReference.h"

namespace MirelParentsArea {

// --- Texts

class ITextDataProvider {
 public:
  virtual ~ITextDataProvider() = default;
  virtual std::string PrimaryText() const = 0;
};

class PrimaryTextDataProvider : public engine::Component, public ITextDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_LocalizedStringDefinition", m_LocalizedStringDefinition);
  }
  std::string PrimaryText() const override;

 protected:
  // May be unset, in which case the text is empty. Protected, so that the footer can format the
  // same definition.
  engine::Ref<MirelLocalization::LocalizedStringDefinition> m_LocalizedStringDefinition;
};

// Puts the app's version into its text.
class SettingsFooterTextDataProvider : public PrimaryTextDataProvider {
 public:
  std::string PrimaryText() const override;
};

// Gives a tab the identifier by which headers, deep links and tab switching find it.
class DeepLinkDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_DeepLinkIdentifier", m_DeepLinkIdentifier); }
  const std::string& Identifier() const { return m_DeepLinkIdentifier; }

 private:
  std::string m_DeepLinkIdentifier;
};

// --- Deeds

class IButtonDataProvider {
 public:
  virtual ~IButtonDataProvider() = default;
  virtual void OnClick() = 0;
};

// Leaves the area and shows a play module in the menu.
class NavigateToContentButtonDataProvider : public engine::Component,
                                            public IButtonDataProvider,
                                            public ITextDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Identifier", m_Identifier), f("m_DisplayName", m_DisplayName);
  }
  // Shown as it stands, without localization.
  std::string PrimaryText() const override { return m_DisplayName; }
  void OnClick() override;

 private:
  std::string m_Identifier, m_DisplayName;
};

class IToggleDataProvider {
 public:
  virtual ~IToggleDataProvider() = default;
  // Asked again right after OnClick, so a change must be visible here at once.
  virtual bool IsOn() const = 0;
  virtual void OnClick() = 0;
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
  // When empty, the toggle stays at m_DefaultValue and clicks change nothing.
  std::string m_PlayerPrefsKey;
  bool m_DefaultValue = true;
};

struct DropdownOptionData {
  std::string m_Text, m_Identifier;
  void Fields(engine::FieldVisitor& f) { f("m_Text", m_Text), f("m_Identifier", m_Identifier); }
};

class IDropdownDataProvider {
 public:
  virtual ~IDropdownDataProvider() = default;
  // The position in this list is what the dropdown reports back, so the order must not change
  // between painting and choosing.
  virtual const std::vector<DropdownOptionData>& Options() const = 0;
  // If it matches no option, the dropdown shows the first one.
  virtual std::string SelectedIdentifier() const = 0;
  virtual void Select(const std::string& identifier) = 0;
};

}  // namespace MirelParentsArea
