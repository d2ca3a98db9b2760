/*
 * Turns the figures of the content model into footer texts, a feature flag and the way to the info
 * screen. The text providers ask the model anew each time they localize, so a repaint of the texts
 * is enough to bring the numbers up to date. The footer element arranges that by listening for
 * count changes. Without a model the counts are zero and nothing is held to be undisclosed.
 */
#include "framework/parents/area/toys/ContentTexts.h"

#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/StoreFactory.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/screens/views/NoticeViews.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using namespace MirelStore;
using MirelLocalization::LocalizationUtil;

namespace MirelParentsArea {

void ContentFooterAllContentRevealedViewElement::Repaint(Action completeAction) {
  if (auto receiver = Provider<DownloadedContentCountChangedReceiver>())
    receiver->ReceiveEventAction = {this, [this](const DownloadedContentCountChangedEvent&) { ShowTexts(); }};
  TextViewElement::Repaint(completeAction);
}

static std::string Counted(const Ref<LocalizedStringDefinition>& text, int count,
                           const LocalizationUtil::Arguments& arguments) {
  // The count picks the plural form, while the arguments fill the placeholders; they are separate
  // because the downloads text also takes a size.
  return text ? LocalizationUtil::GetPluralStringFormat(text->Key(), text->DefaultValue(), count, arguments)
              : "";
}

std::string ContentFooterAllContentRevealedContentTextDataProvider::LocalizeText() const {
  IProjectContentModel* model = ParentsAreaConfig::ContentModel();
  int count = model ? model->GetTotalContentCount() : 0;
  return Counted(m_LocalizedStringDefinition, count, {count});
}
std::string ContentFooterAllContentRevealedDownloadsTextDataProvider::LocalizeText() const {
  IProjectContentModel* model = ParentsAreaConfig::ContentModel();
  int count = model ? model->GetDownloadedContentCount() : 0;
  return Counted(m_LocalizedStringDefinition, count,
                 {count, model ? model->GetTotalDownloadedContentSize() : 0});
}

bool ProgressiveDisclosureContentExistsFeatureFlag::IsEnabled() const {
  IProjectContentModel* model = ParentsAreaConfig::ContentModel();
  bool exists = model && !model->UndisclosedContent().empty();
  // With nothing left to add, exists is false, so only a flag set to
  // ProgressiveDisclosureContentDoesNotExist is enabled; with something left it is the other way
  // round.
  return exists == (m_ExistsType == ExistsType::ProgressiveDisclosureContentExists);
}

void ProgressiveDisclosureMoreInfoButtonDataProvider::OnClick() {
  IProjectContentModel* model = ParentsAreaConfig::ContentModel();
  int count = model ? model->GetTotalContentCount() : 0;
  // Holds its own copies of the function and the tab, so it needs nothing from this button when it
  // is called later.
  Action back = [run = ParentsAreaConfig::Current().RunParentsArea, tab = m_ParentsAreaReturnTab] {
    run(tab);
  };
  auto loader = StoreServices::Get<StoreFactory>()->CreateViewLoader<ProgressiveDisclosureMoreInfoView>();
  loader->OnViewDidLoadAction = [count, back](ProgressiveDisclosureMoreInfoView& view) {
    view.ContentCount = count;
    view.CloseAction = view.PrimaryAction = view.BackAction = back;
  };
  StoreServices::Get<CoordinatorRunner>()->OpenView(loader);
}

}  // namespace MirelParentsArea
