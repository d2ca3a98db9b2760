#pragma once
// What the parents' area shows, as a tree that content describes: tabs, modules in them, rows in these. Each
// element names the view element that shows it, and carries components that give the view element its texts
// and its deeds.
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace MirelParentsArea {

class AbstractViewElement;
class IProjectContentModel;
class StringDropdownViewElement;

class ConfigElement : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  const engine::Ref<AbstractViewElement>& ViewElementTemplate() const { return m_ViewElement; }
  engine::Ref<AbstractViewElement> ViewElementInstance;  // in the view that was opened last

 private:
  engine::Ref<AbstractViewElement> m_ViewElement;
};

class ParentsAreaConfig : public engine::Component {
 public:
  // The app's own, else the default; none when it has neither.
  static engine::Ref<ParentsAreaConfig> Instance();
  static IProjectContentModel* ContentModel();  // none without a provider on the configuration's root

  // What elements may do with the open area. Set anew at each opening.
  struct Services {
    engine::Action Close, CloseAndContinue, SignOut;
    // The last one opens the area again, on a tab, for whoever has passed its gate.
    engine::Delegate<void(const std::string&)> NavigateToContent, SwitchTab, RunParentsArea;
    // An open list is closed by a touch beside it.
    engine::Delegate<void(StringDropdownViewElement&)> EnableDropdownBlocker;
    engine::Action DisableDropdownBlocker;
    engine::Delegate<engine::Vector3()> BottomMarkerPosition;  // the lower edge of what is seen, in the world
  };
  static Services& Current();
};

// Decides whether an element, with everything below it, is shown.
class IConfigFeatureFlag {
 public:
  virtual ~IConfigFeatureFlag() = default;
  virtual bool IsEnabled() const = 0;
};

// "Tab.Settings/Module.Language": links into the area.
class ParentsAreaDeepLinkUtil {
 public:
  // The segment that begins with the keyword, up to the next slash; empty when there is none.
  static std::string GetDeepLinkIdentifier(const std::string& deepLinkIdentifiers,
                                           const std::string& keyword);
  static engine::Ref<ConfigElement> GetConfigElement(const ConfigElement& parent,
                                                     const std::string& deepLinkIdentifier);
};

}  // namespace MirelParentsArea
