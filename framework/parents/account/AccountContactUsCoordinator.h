#pragma once
// Letters to the makers: a subject, what it is about, and a confirmation.
#include "engine/ui/Button.h"
#include "framework/parents/account/AccountFlow.h"

namespace MirelStore {

class AbstractFormInput;

struct AccountContactUsForm {
  enum class IssueType {
    AccountOrSubscription,
    DownloadingGames,
    MultipleDevices,
    ReportBug,
    GeneralQuestion,
    ParentApp,
    AccountDeletion
  };
  enum class ForceOpenView { None, Form, Result };  // None: the list of subjects
  IssueType Issue = IssueType::AccountOrSubscription;
  std::string Name, Email, Notes;
};

class AccountContactUsView : public AbstractAccountFormView {
 public:
  using Issue = AccountContactUsForm::IssueType;
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;
  void OnEscapeButtonPressed() override;
  void InitializeDummyValues() override;
  int NumberOfPages() const override { return 5; }
  // The subjects, a letter about the first and about the last of them, and both words of thanks.
  engine::Routine ShowPage(int pageIndex) override;

  AccountContactUsForm::ForceOpenView ForceOpenTo{};
  AccountContactUsForm Prefilled;
  engine::Delegate<void(const AccountContactUsForm&)> SendEmailAction;

 private:
  struct SubjectButtonData {
    engine::Ref<engine::Button> IssueButton;
    Issue IssueType{};
    void Fields(engine::FieldVisitor& f) { f("m_IssueButton", IssueButton), f("m_IssueType", IssueType); }
  };
  void OpenPage(engine::Ref<engine::SceneObject> page);
  void OpenForm(Issue issue);
  void GoBack();
  void BindPageBack();
  void Send();
  std::vector<SubjectButtonData> m_Subjects;
  engine::Ref<engine::SceneObject> m_SubjectRoot, m_FormRoot, m_FormSubmittedProblemRoot,
      m_FormSubmittedQuestionRoot, m_NotesQuestionPlaceHolder, m_NotesProblemPlaceHolder;
  engine::Ref<AbstractFormInput> m_NameInput, m_NotesInput;
  engine::Ref<engine::Button> m_PageBackButton, m_SendButton;
  bool m_CanGoBack = false, m_IsOpen = false;
  Issue m_ActiveSubject{};
};

class AccountLetterFlow : public AccountFlow {
 protected:
  static void TrackError(const AccountContactUsForm& form, const Info& info);
};

class AccountContactUsCoordinator : public AccountLetterFlow {
 public:
  AccountContactUsForm::ForceOpenView ForceOpenView{};
  AccountContactUsForm::IssueType ForceOpenIssueType{};
  engine::Action CloseAction;
  engine::Routine RunImpl() override;
  // Opens the form about accounts; then it goes on with `close`.
  static void Run(engine::Action close);

 private:
  void OpenForm(AccountContactUsForm::ForceOpenView page, const AccountContactUsForm& form);
  void Finish();
  void SendEmail(const AccountContactUsForm& form) { RunStep(Send(form)); }
  engine::Routine Send(AccountContactUsForm form);
  std::string m_LastSubmitted;  // its subject; empty: nothing was sent
};

// A wish to be forgotten is a letter, too.
class AccountRequestDeletionCoordinator : public AccountLetterFlow {
 public:
  engine::Action CloseAction;
  std::string PrefilledEmail;
  engine::Routine RunImpl() override;

 private:
  void Verify(const AccountContactUsForm& form);
  void Run(const AccountContactUsForm& form) { RunStep(Send(form)); }
  engine::Routine Send(AccountContactUsForm form);
};

class AccountSignOutCoordinator : public AccountFlow {
 public:
  engine::Action CompleteAction;
  engine::Routine RunImpl() override;
};

}  // namespace MirelStore
