#pragma once
// What the parents' area says about the play modules as a whole: how many there are, and what they take.
#include "framework/parents/area/ParentsAreaEvents.h"
#include "framework/parents/area/ViewElements.h"
#include "framework/parents/area/toys/ContentModel.h"

namespace MirelParentsArea {

class DownloadedContentCountChangedReceiver
    : public AbstractEventReceiver<DownloadedContentCountChangedEvent> {};

// Counts anew whenever a toy has come or gone.
class ContentFooterAllContentRevealedViewElement : public TextViewElement {
 public:
  void Repaint(engine::Action completeAction) override;
};

class ContentFooterAllContentRevealedContentTextDataProvider : public PrimaryTextDataProvider {
  std::string LocalizeText() const override;
};
class ContentFooterAllContentRevealedDownloadsTextDataProvider : public SecondaryTextDataProvider {
  std::string LocalizeText() const override;
};

// --- For toys that parents may still add

class IProgressiveDisclosureAllAddedButtonDataProvider {
 public:
  virtual ~IProgressiveDisclosureAllAddedButtonDataProvider() = default;
  virtual void OnAllAdded() = 0;
};

enum class ExistsType { ProgressiveDisclosureContentExists, ProgressiveDisclosureContentDoesNotExist };
class ProgressiveDisclosureContentExistsFeatureFlag : public engine::Component, public IConfigFeatureFlag {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ExistsType", m_ExistsType); }
  bool IsEnabled() const override;

 private:
  ExistsType m_ExistsType = ExistsType::ProgressiveDisclosureContentExists;
};

// Tells how many toys there are, and leads back to the area.
class ProgressiveDisclosureMoreInfoButtonDataProvider : public engine::Component, public IButtonDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ParentsAreaReturnTab", m_ParentsAreaReturnTab); }
  void OnClick() override;

 private:
  std::string m_ParentsAreaReturnTab;
};

}  // namespace MirelParentsArea
