#pragma once
// What the flows around accounts have in common: notices above a form, waiting, and what to do without the
// internet.
#include "framework/parents/account/AccountViews.h"
#include "framework/parents/flows/Coordinator.h"
#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/screens/views/ErrorViews.h"

namespace MirelStore {

class AccountFlow : public Coordinator {
 protected:
  using Info = StoreAnalytics::EventInfo;
  static IAccountModel& Account() { return Model().Account(); }
  static StoreAccountPrefs Prefs();
  void Track(const char* event, const std::string& action, const Info& more = {}) const;  // with the context
  static void TrackPlain(const char* event, Info first, const Info& more = {});           // without
  // What a request ended with.
  static Info Failure(const AccountOperation& operation, const std::string& requestError = {});

  // A part of this flow that takes time. It holds the flow.
  void RunStep(engine::Routine step) { Runner().RunNext(Keep(shared_from_this(), std::move(step))); }
  // Shows that something is going on, and asks whether the internet can be reached.
  engine::Routine Connect(bool& isReachable);

  // Above the form, which stays as it is.
  template <class V>
  void OpenErrorAsOverlay(engine::Delegate<void(V&)> wire = {}) {
    Open<V>(
        [wire = std::move(wire)](V& view) {
          view.CloseAction = view.BackAction = [] { Runner().CloseIfNotBusy(); };
          wire(view);
        },
        {}, true);
  }
  // Something didn't work: once more, or back.
  template <class V>
  void OpenRetry(engine::Action retry, engine::Action back) {
    Open<V>(
        [retry, back](V& view) {
          view.PrimaryAction = retry;
          view.CloseAction = view.BackAction = back;
        },
        back);
  }
  void OpenAboutAccounts(engine::Action back);
  void RunParentalLock(const std::string& context, engine::Action pass, engine::Action cancel,
                       bool isForced = false);

 private:
  static engine::Routine Keep(std::shared_ptr<Coordinator> flow, engine::Routine step);
};

}  // namespace MirelStore
