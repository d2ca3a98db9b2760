#pragma once
// What view elements ask of their configuration elements, and the providers that content can set up by
// itself.
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "framework/parents/flows/services/Definitions.h"
#include "framework/parents/screens/widgets/Graphics.h"
#include "framework/texts/LocalizedStringReference.h"

namespace MirelParentsArea {

// --- Texts

class IPrimaryTextDataProvider {
 public:
  virtual ~IPrimaryTextDataProvider() = default;
  virtual std::string PrimaryText() const = 0;
};
class ISecondaryTextDataProvider {
 public:
  virtual ~ISecondaryTextDataProvider() = default;
  virtual std::string SecondaryText() const = 0;
};

using LocalizedStringDefinition = MirelLocalization::LocalizedStringDefinition;
// Without a definition there is no text, not even the key.
std::string LocalizeText(const engine::Ref<LocalizedStringDefinition>& definition);

class AbstractTextDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_LocalizedStringDefinition", m_LocalizedStringDefinition);
  }

 protected:
  virtual std::string LocalizeText() const {
    return MirelParentsArea::LocalizeText(m_LocalizedStringDefinition);
  }
  engine::Ref<LocalizedStringDefinition> m_LocalizedStringDefinition;
};
class PrimaryTextDataProvider : public AbstractTextDataProvider, public IPrimaryTextDataProvider {
 public:
  std::string PrimaryText() const override { return LocalizeText(); }
};
class SecondaryTextDataProvider : public AbstractTextDataProvider, public ISecondaryTextDataProvider {
 public:
  std::string SecondaryText() const override { return LocalizeText(); }
};

// Puts the app's version into its text.
class SettingsFooterTextDataProvider : public PrimaryTextDataProvider {
 protected:
  std::string LocalizeText() const override;
};

// --- Colours, one class for each thing that can have one

class AbstractColorDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Color", m_Color); }
  const engine::Color& Color() const { return m_Color; }

 private:
  engine::Color m_Color{1, 1, 1, 1};
};
class ColorDataProvider : public AbstractColorDataProvider {};
class ButtonHighlightColorDataProvider : public AbstractColorDataProvider {};
class PrimaryTextColorDataProvider : public AbstractColorDataProvider {};
class SecondaryTextColorDataProvider : public AbstractColorDataProvider {};
class TextUnderlineColorDataProvider : public AbstractColorDataProvider {};
class DropdownSelectedTextColorDataProvider : public AbstractColorDataProvider {};

// --- Pictures and places

class MeshGraphicDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Mesh", m_Mesh), f("m_PixelsPerUnit", m_PixelsPerUnit);
  }
  const engine::Ref<engine::Mesh>& Graphic() const { return m_Mesh; }
  int PixelsPerUnit() const { return m_PixelsPerUnit; }

 private:
  engine::Ref<engine::Mesh> m_Mesh;
  int m_PixelsPerUnit = 100;
};
class SpriteGraphicDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Sprite", m_Sprite); }
  const engine::Ref<engine::Sprite>& Graphic() const { return m_Sprite; }

 private:
  engine::Ref<engine::Sprite> m_Sprite;
};

class OffsetDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Offset", m_Offset); }
  float Offset() const { return m_Offset; }

 private:
  float m_Offset = 0;
};

// How links into the area call a tab or a module.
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
                                            public IPrimaryTextDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::string PrimaryText() const override;  // "Play {0}", or the bare name
  void OnClick() override;

 private:
  std::string m_Identifier, m_DisplayName;
  engine::Ref<LocalizedStringDefinition> m_LocalizedStringDefinition;
};

class TabButtonDataProvider : public engine::Component, public IButtonDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ParentsAreaTab", m_ParentsAreaTab); }
  void OnClick() override;

 private:
  std::string m_ParentsAreaTab;
};

// Opens a page outside of the app.
class UrlButtonDataProvider : public engine::Component, public IButtonDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_UrlDefinition", m_UrlDefinition); }
  void OnClick() override;

 private:
  engine::Ref<MirelStore::UrlDefinition> m_UrlDefinition;
};

// Opens the app's page in its store, where it can be reviewed. Once is enough: see ReviewUsFeatureFlag.
class InviteFriendsButtonDataProvider : public engine::Component, public IButtonDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ShareInviteOneLinkId", m_ShareInviteOneLinkId); }
  void OnClick() override;

 private:
  std::string m_ShareInviteOneLinkId = "TD2L";
};
class ReviewUsButtonDataProvider : public engine::Component, public IButtonDataProvider {
 public:
  void OnClick() override;
};

}  // namespace MirelParentsArea
