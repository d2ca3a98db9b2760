// How the train drives, brakes and tells of stations; what the cranes have to offer; who comes next.
#include <set>

#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/stations/CargoCrane.h"
#include "modules/Tracklet/stations/Passenger.h"
#include "modules/Tracklet/train/Track.h"
#include "modules/Tracklet/train/TrainController.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Tracklet;

namespace {

// A place on the track as a share of the lap, the same measure as AnimationNormalizedTime.
constexpr float kStation = 0.198081f;

// Writes down what the train tells, in order, so that a test can compare a whole ride as one text.
// Each listener has to use the same argument types as the post, or it isn't reached.
struct Diary : Component {
  std::string text;
  double breakTime = 0;
  void OnCreate() override {
    Messenger<float, TrackEventType>::addListener(MessageType::OnNearingStation, {this, &Diary::Near});
    Messenger<>::addListener(MessageType::OnStoppedStation, {this, &Diary::Stands});
    Messenger<int, TrackEventType>::addListener(MessageType::OnLeavingStation, {this, &Diary::Leaves});
    Messenger<double>::addListener(MessageType::TrainBreakTime, {this, &Diary::Brakes});
  }
  void Near(float, TrackEventType type) { text += "near " + NameOf(type) + ", "; }
  void Stands() { text += "stands, "; }
  void Leaves(int index, TrackEventType) { text += "leaves " + std::to_string(index) + ", "; }
  void Brakes(double seconds) { breakTime = seconds; }
};

struct TrainTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    std::vector<Vector3> round;
    // Sixteen steps of 22.5 degrees make one full circle with a radius of 100.
    for (int i = 0; i < 16; ++i)
      round.push_back(Quaternion::Euler(0, static_cast<float>(i) * -22.5f, 0) * Vector3(100, 0, 0));
    SceneObject::Create("Track")->Add<Track>()->SetPoints(round, 100);
    train = SceneObject::Create("Train")->Add<TrainController>();
    diary = train->Owner().Add<Diary>();
    SceneObject::Create("Events")->Add<TrackEventsDispatcher>();
  }
  void TearDown() override {
    // The listeners point to components of this world, so they go before it does.
    MessengerInternal::Clear();
    WorldTest::TearDown();
  }
  void Drive(float speed) { Messenger<float>::postMessage(MessageType::ChangeTargetTrainSpeed, speed); }
  // Counts 60 frames to a second: Run(2) is 120 frames.
  void Run(float seconds) { Frame::Run(kFixedFrame, static_cast<int>(seconds * 60)); }
  Ref<TrainController> train;
  Ref<Diary> diary;
};

TEST_F(TrainTest, FollowsTheLeverAndPassesStations) {
  Drive(3);
  Run(2);
  EXPECT_NEAR(train->TrainSpeed, 1, 0.03f);
  Run(22);
  EXPECT_EQ(diary->text, "near PassengerStation, leaves 1, near CargoStation, leaves 2, ");
  Drive(0);
  Run(5);
  EXPECT_EQ(train->TrainSpeed, 0);
}

// However fast it is when it is asked, also when it creeps or stands.
TEST_F(TrainTest, BrakesExactlyAtTheStation) {
  // Each round starts shortly before the station, at 0.157, with a new dispatcher that announces
  // it afresh. Speed and lever are then set to the same value, or the train would go back to its
  // old speed before it is asked to stop.
  for (float speed : {1.0f, 0.5f, 0.1f, 0.0f}) {
    train->AnimationNormalizedTime = 0.157f;
    SceneObject::Create("Events")->Add<TrackEventsDispatcher>();
    diary->text.clear();
    Drive(1);
    Run(1);
    train->TrainSpeed = speed;
    Drive(speed);
    Run(0.1f);
    Messenger<float>::postMessage(MessageType::StopAtTime, kStation);
    Run(30);
    EXPECT_NEAR(train->AnimationNormalizedTime, kStation, train->Epsilon) << speed;
    EXPECT_EQ(train->TrainSpeed, 0) << speed;
    EXPECT_NE(diary->text.find("stands"), std::string::npos) << speed << diary->text;
    // A train that overshoots and comes to rest behind the station would have told of leaving.
    EXPECT_EQ(diary->text.find("leaves"), std::string::npos) << speed << diary->text;
    // Otherwise each round would add one more dispatcher to those that tell of the same station.
    for (const Ref<TrackEventsDispatcher>& each : World::FindAll<TrackEventsDispatcher>()) DestroyNow(each);
  }
}

TEST_F(TrainTest, StopsOnlyWhereAStationWasAnnounced) {
  Drive(1);
  Run(3);
  // The station is still far off and hasn't been announced, so the request must change neither the
  // speed nor the break time.
  Messenger<float>::postMessage(MessageType::StopAtTime, kStation);
  Run(3);
  EXPECT_GT(train->TrainSpeed, 0.9f);
  EXPECT_EQ(diary->breakTime, 0);
  train->AnimationNormalizedTime = 0.98f;
  // From 0.98 to 0.01 is 0.03 of a lap, not -0.97. With a lap of 100 that is 3, and slowing evenly
  // from 0.8 means 0.4 on average, so 3 / 0.4 = 7.5 seconds.
  EXPECT_NEAR(train->TimeToSlowDownUntilStop(0.01f, 0.8f), 7.5, 0.01) << "over the end of the lap";
}

// The first round must bring three different kinds, each later one two. `last` is kept from round
// to round, so a kind may not end one round and begin the next either.
TEST(CargoCrane, OffersEachKindOnceARoundAndNeverTwiceRunning) {
  CargoCrane crane;
  crane.initCargoSupply("CargoStation2");
  std::string last;
  for (int round = 0; round < 20; ++round) {
    std::set<std::string> kinds;
    for (int i = 0; i < (round ? 2 : 3); ++i) {
      std::string kind = crane.getRandomCargo();
      EXPECT_NE(kind, last);
      kinds.insert(last = kind);
    }
    EXPECT_EQ(kinds.size(), round ? 2u : 3u);
  }
  EXPECT_EQ(crane.FilledHere("CargoMilkEmpty"), "CargoMilkFull");
  // A cargo that this station doesn't fill gives an empty name.
  EXPECT_EQ(crane.FilledHere("CargoSawEmpty"), "");
}

// Each name is given back at once, yet the first must stay away for the next four draws, although
// the others have been returned as well.
TEST(PassengerController, SomebodyWhoJustLeftDoesNotComeBackAtOnce) {
  PassengerController characters;
  for (int i = 0; i < 100; ++i) {
    std::string name = characters.GetAvailableCharacterName();
    characters.addToAvailableCharacters(name);
    for (int next = 0; next < 4; ++next) {
      std::string other = characters.GetAvailableCharacterName();
      EXPECT_NE(other, name);
      characters.addToAvailableCharacters(other);
    }
  }
}

}  // namespace
