/*
 * Takes a user's letter from a form to the account service, and also runs deletion requests and
 * the sign-out. The contact view switches between a list of subjects, the form and two pages of
 * thanks, and hands the filled form to its coordinator through SendEmailAction. The coordinator
 * checks the form, tests the connection, waits for the operation and then opens the result or an
 * error with a retry. A deletion request takes the same path with a check of its own in front.
 * m_LastSubmitted carries the subject of a sent letter to the analytics event at the end.
 */
#include "framework/parents/account/AccountContactUsCoordinator.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "framework/parents/flows/services/StoreHelpers.h"
#include "framework/parents/forms/FormItem.h"

using namespace engine;

namespace MirelStore {

using Page = AccountContactUsForm::ForceOpenView;
using Issue = AccountContactUsForm::IssueType;

// --- The screen

void AccountContactUsView::Fields(FieldVisitor& f) {
  AbstractAccountFormView::Fields(f);
  f("m_Subjects", m_Subjects), f("m_SubjectRoot", m_SubjectRoot), f("m_FormRoot", m_FormRoot);
  f("m_FormSubmittedProblemRoot", m_FormSubmittedProblemRoot),
      f("m_FormSubmittedQuestionRoot", m_FormSubmittedQuestionRoot);
  f("m_NotesQuestionPlaceHolder", m_NotesQuestionPlaceHolder),
      f("m_NotesProblemPlaceHolder", m_NotesProblemPlaceHolder);
  f("m_NameInput", m_NameInput), f("m_NotesInput", m_NotesInput), f("m_PageBackButton", m_PageBackButton),
      f("m_SendButton", m_SendButton);
}

// Binds the buttons each time, but picks a page only the first time. Later calls just refresh the
// back button, so the current page and the text typed so far stay.
void AccountContactUsView::Repaint() {
  AbstractAccountFormView::Repaint();
  Bind(m_SendButton, {this, &AccountContactUsView::Send});
  for (const SubjectButtonData& subject : m_Subjects)
    Bind(subject.IssueButton, {this, [this, issue = subject.IssueType] {
                                 // Has to be set before OpenForm, which shows or hides the back
                                 // button by it. A form opened through ForceOpenTo leaves it false
                                 // and so offers no way to the list.
                                 m_CanGoBack = true;
                                 OpenForm(issue);
                               }});
  if (std::exchange(m_IsOpen, true)) return BindPageBack();
  if (ForceOpenTo == Page::None) OpenPage(m_SubjectRoot);
  if (ForceOpenTo == Page::Form) OpenForm(Prefilled.Issue);
  if (ForceOpenTo == Page::Result)
    OpenPage(Prefilled.Issue == Issue::GeneralQuestion ? m_FormSubmittedQuestionRoot
                                                       : m_FormSubmittedProblemRoot);
}

// Shows the given page and hides the other three. Roots that aren't set are skipped.
void AccountContactUsView::OpenPage(Ref<SceneObject> page) {
  for (const Ref<SceneObject>& one :
       {m_SubjectRoot, m_FormRoot, m_FormSubmittedProblemRoot, m_FormSubmittedQuestionRoot})
    if (one) one->SetActive(one == page);
  BindPageBack();
}

// Also in pictures, which show all other buttons, it is only there when it leads somewhere.
void AccountContactUsView::BindPageBack() {
  if (!m_PageBackButton) return;
  Bind(m_PageBackButton, {this, &AccountContactUsView::GoBack});
  m_PageBackButton->Owner().SetActive(m_CanGoBack);
}

// Name and notes are prefilled once and then cleared, so choosing another subject starts with both
// empty. The email address is filled in each time.
void AccountContactUsView::OpenForm(Issue issue) {
  m_ActiveSubject = issue;
  OpenPage(m_FormRoot);
  auto fill = [](const Ref<AbstractFormInput>& input, const std::string& text) {
    input->InputField()->SetText(text);
    // Send forces the highlights on; a newly opened form starts without them.
    input->ResetValidationHighlightState();
  };
  fill(m_NameInput, std::exchange(Prefilled.Name, {}));
  fill(m_EmailInput, Prefilled.Email);
  fill(m_NotesInput, std::exchange(Prefilled.Notes, {}));
  bool isQuestion = issue == Issue::GeneralQuestion;
  if (m_NotesQuestionPlaceHolder) m_NotesQuestionPlaceHolder->SetActive(isQuestion);
  if (m_NotesProblemPlaceHolder) m_NotesProblemPlaceHolder->SetActive(!isQuestion);
}

void AccountContactUsView::GoBack() {
  // Cleared first, since OpenPage hides the back button by it.
  m_CanGoBack = false;
  OpenPage(m_SubjectRoot);
}
void AccountContactUsView::OnEscapeButtonPressed() {
  if (EscapeButtonCallsBackAction && m_CanGoBack)
    GoBack();
  else
    AbstractAccountFormView::OnEscapeButtonPressed();
}

void AccountContactUsView::InitializeDummyValues() {
  AbstractAccountFormView::InitializeDummyValues();
  Prefilled.Email.clear();
  CloseAction = [] { Log::Info(""); };
  SendEmailAction = [](const AccountContactUsForm&) { Log::Info(""); };
}

Routine AccountContactUsView::ShowPage(int pageIndex) {
  if (pageIndex < 0 || pageIndex >= NumberOfPages()) {
    Log::Error(Format("The page index is out of bounds {0}", pageIndex));
    co_return;
  }
  // The first Repaint opens the page that ForceOpenTo names, so the wanted page has to be opened
  // after it.
  Repaint();
  m_CanGoBack = pageIndex == 1 || pageIndex == 2;
  if (pageIndex == 0) OpenPage(m_SubjectRoot);
  // Pages 1 and 2 take the first and the last subject. With a single subject they show the same
  // form, and without subjects neither opens one.
  if (pageIndex == 1 && !m_Subjects.empty()) OpenForm(m_Subjects.front().IssueType);
  if (pageIndex == 2 && !m_Subjects.empty()) OpenForm(m_Subjects.back().IssueType);
  if (pageIndex == 3) OpenPage(m_FormSubmittedProblemRoot);
  if (pageIndex == 4) OpenPage(m_FormSubmittedQuestionRoot);
  co_await NextFrame();
}

// Marks the inputs but doesn't hold the letter back. Whether it may go out is decided in the
// coordinator's Send.
void AccountContactUsView::Send() {
  for (const Ref<AbstractFormInput>& input : {m_NameInput, m_EmailInput, m_NotesInput})
    input->ForceValidationHighlightState();
  SendEmailAction({m_ActiveSubject, m_NameInput->InputText(), EmailAddress(), m_NotesInput->InputText()});
}

// --- A letter

void AccountContactUsCoordinator::Run(Action close) {
  // ForceOpenIssueType keeps its default here, which is AccountOrSubscription.
  auto contact = Factory().CreateCoordinator<AccountContactUsCoordinator>();
  contact->ForceOpenView = Page::Form;
  contact->CloseAction = std::move(close);
  Runner().RunNext(contact);
}

Routine AccountContactUsCoordinator::RunImpl() {
  AccountContactUsForm form{ForceOpenIssueType, {}, {}, {}};
  if (Account().IsUserSignedIn()) form.Email = Account().UserEmailAddress();
  OpenForm(ForceOpenView, form);
  co_return;
}

// Reports once how the visit ended. m_LastSubmitted is set only after a completed operation, so a
// letter that failed and was given up counts as "Incomplete".
void AccountContactUsCoordinator::Finish() {
  StoreAnalytics::TrackEvent(StoreAnalytics::AccountContactUsResult,
                             {{"Action", m_LastSubmitted.empty() ? "Incomplete" : "Submitted"},
                              {"Type", m_LastSubmitted.empty() ? "None" : m_LastSubmitted}});
  CloseAction();
}

void AccountContactUsCoordinator::OpenForm(Page page, const AccountContactUsForm& form) {
  auto self = Self<AccountContactUsCoordinator>();
  Action finish = Step(&AccountContactUsCoordinator::Finish);
  Open<AccountContactUsView>(
      [=](AccountContactUsView& view) {
        // Close and back both end in Finish, so the result is tracked whichever button is used.
        view.CloseAction = view.BackAction = finish;
        view.ForceOpenTo = page;
        // The lambda holds a copy of the form, because the caller's own is a local or a temporary
        // that may be gone when the view is set up.
        view.Prefilled = form;
        view.SendEmailAction = [self](const AccountContactUsForm& letter) { self->SendEmail(letter); };
      },
      finish);
}

void AccountLetterFlow::TrackError(const AccountContactUsForm& form, const Info& info) {
  TrackPlain(StoreAnalytics::AccountContactUsResult,
             {{"Action", "ErrorScreen"}, {"Type", NameOf(form.Issue)}}, info);
}

// Takes the form by value: the routine goes on after its caller has returned, and a reference
// could dangle after the first co_await.
Routine AccountContactUsCoordinator::Send(AccountContactUsForm form) {
  // Address and notes are checked before the connection is tried. The name is not checked and may
  // be empty.
  if (!StoreHelpers::IsValidEmailAddress(form.Email)) {
    form.Email.empty() ? OpenErrorAsOverlay<ErrorAccountMissingEmailView>()
                       : OpenErrorAsOverlay<ErrorAccountInvalidEmailView>();
    co_return;
  }
  if (form.Notes.empty()) {
    form.Issue == Issue::GeneralQuestion ? OpenErrorAsOverlay<ErrorContactUsMissingQuestionView>()
                                         : OpenErrorAsOverlay<ErrorContactUsMissingDescriptionView>();
    co_return;
  }
  bool isReachable = false;
  co_await Connect(isReachable);
  auto self = Self<AccountContactUsCoordinator>();
  // Both actions keep a copy of the letter: one sends it again as it is, the other opens the form
  // with the text filled in.
  Action retry = [self, form] { self->SendEmail(form); },
         back = [self, form] { self->OpenForm(Page::Form, form); };
  if (!isReachable) {
    TrackError(form, {{"Error", "No Internet"}});
    OpenRetry<ErrorNoInternetRetryView>(retry, back);
    co_return;
  }
  std::shared_ptr<AccountOperation> operation =
      Account().AccountContactUs(form.Email, NameOf(form.Issue), form.Name, form.Notes);
  co_await operation;
  if (operation->State() != OperationState::Complete) {
    TrackError(form, Failure(*operation));
    OpenRetry<ErrorTroubleConnectingView>(retry, back);
    co_return;
  }
  m_LastSubmitted = NameOf(form.Issue);
  // The page of thanks needs only the subject, which decides between the question and the problem
  // text.
  OpenForm(Page::Result, {form.Issue, {}, {}, {}});
}

// --- Deletion

Routine AccountRequestDeletionCoordinator::RunImpl() {
  Open<AccountRequestDeletionView>(
      [self = Self<AccountRequestDeletionCoordinator>()](AccountRequestDeletionView& view) {
        view.CloseAction = self->CloseAction;
        view.PrefilledEmail = self->PrefilledEmail;
        // Holds the view through a Ref and tests it before reading the inputs, in case the view is
        // gone by then.
        view.ContinueAction = [self, form = engine::Ref<AccountRequestDeletionView>(&view)] {
          if (form) self->Verify({Issue::AccountDeletion, form->Name(), form->EmailAddress(), form->Notes()});
        };
      },
      CloseAction);
  co_return;
}

// Tells a missing address from an invalid one so that each gets its own message. Notes are
// optional here, as Send fills in a sentence for empty ones.
void AccountRequestDeletionCoordinator::Verify(const AccountContactUsForm& form) {
  if (form.Email.empty()) return OpenErrorAsOverlay<ErrorAccountMissingEmailView>();
  if (!StoreHelpers::IsValidEmailAddress(form.Email))
    return OpenErrorAsOverlay<ErrorAccountInvalidEmailView>();
  Run(form);
}

Routine AccountRequestDeletionCoordinator::Send(AccountContactUsForm form) {
  bool isReachable = false;
  co_await Connect(isReachable);
  auto self = Self<AccountRequestDeletionCoordinator>();
  // Goes to Run and not to Verify, because this form has passed the check already.
  Action retry = [self, form] { self->Run(form); };
  if (!isReachable) {
    TrackError(form, {{"Error", "No Internet"}});
    // Going back from an error closes the flow, whereas a contact letter would open its form
    // again.
    OpenRetry<ErrorNoInternetRetryView>(retry, CloseAction);
    co_return;
  }
  std::string notes = form.Notes.empty() ? "No notes provided." : form.Notes;
  std::shared_ptr<AccountOperation> operation =
      Account().AccountContactUs(form.Email, NameOf(form.Issue), form.Name, notes);
  co_await operation;
  if (operation->State() != OperationState::Complete) {
    TrackError(form, Failure(*operation));
    OpenRetry<ErrorTroubleConnectingView>(retry, CloseAction);
    co_return;
  }
  Open<AccountRequestDeletionCompleteView>(
      [close = CloseAction](AccountRequestDeletionCompleteView& view) { view.CloseAction = close; },
      CloseAction);
}

// --- Sign-out

Routine AccountSignOutCoordinator::RunImpl() {
  std::shared_ptr<IViewLoader> waiting = Factory().CreateViewLoader<ActivityIndicatorSigningOutView>();
  co_await Runner().OpenViewAsCoroutine(waiting);
  std::shared_ptr<AccountOperation> operation = Account().AccountSignOut();
  co_await operation;
  // AuthorizationFailed counts as signed out, too, and is tracked as "Success" without failure
  // details.
  bool isOut = operation->State() == OperationState::Complete ||
               operation->Error() == AccountOperationError::AuthorizationFailed;
  TrackPlain(StoreAnalytics::AccountSignOutResult, {{"Action", isOut ? "Success" : "Error"}},
             isOut ? Info() : Failure(*operation));
  // Runs after an error as well, so the caller goes on in either case.
  CompleteAction();
}

}  // namespace MirelStore
