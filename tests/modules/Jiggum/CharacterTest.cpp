// How the characters of the jelly world get about, and what is kept of them.

#include "modules/Jiggum/world/World.h"
#include "tests/modules/Jiggum/WithContent.h"

using namespace Jiggum;
using T = JellyType;
using Action = CharacterActionType;

namespace {

struct CharacterWorld : WithContent {
  // The controllers have to be loaded first, because At uses what GetCharacterController returns
  // without asking whether there is one.
  CharacterWorld() { world.characters.UpdateLoadedCharactersForRealm(world.CurrentRealm()); }
  void Put(T type, std::initializer_list<Cell> cells) {
    for (const Cell& cell : cells)
      world.CurrentRealm().jellies.DrawJellyAtPosition(Jelly(CompoundType(type)), cell);
  }
  JCharacterController& At(JCharacterId id, float x, float y = 0) {
    JCharacterController& character = *world.characters.GetCharacterController(id);
    character.SetPosition({x, y});
    return character;
  }
  // Everybody lives on; this one is asked for the action in every frame. Ends early when `done` holds.
  template <class Done>
  void Live(float seconds, JCharacterController& character, Action action, Done&& done) {
    static constexpr float kFrame = 1 / 60.0f;
    // `done` is asked before each frame, so nothing moves if it holds already. When the time runs
    // out first, the loop ends just as quietly, and the caller has to check where the character
    // got to.
    for (float t = 0; t < seconds && !done(); t += kFrame) {
      if (action != Action::None) character.PerformAction({action, 1});
      // Only the character that was passed in is ticked and moved; another one stands still
      // meanwhile. The crumbling jellies go on after it has moved.
      character.Tick(kFrame);
      character.Move();
      world.CurrentRealm().crumbles.Tick(kFrame);
    }
  }
  void Live(float seconds, JCharacterController& character, Action action = Action::None) {
    Live(seconds, character, action, [] { return false; });
  }
  World world{""};
};

TEST_F(CharacterWorld, StepsOntoOneCellAndStopsAtTwo) {
  // A single step at 3, then a wall three cells high at 6.
  Put(T::Red, {{3, 0}, {6, 0}, {6, 1}, {6, 2}});
  JCharacterController& bird = At(SWOOPIT, 0.5f);
  Live(1.5f, bird, Action::MoveRight, [&] { return bird.Position().x > 3.3f; });
  // Half a second without any action lets the bird come to rest on the step before its height is
  // measured.
  Live(0.5f, bird);
  EXPECT_NEAR(bird.Position().y, 1, 0.01f);
  Live(3, bird, Action::MoveRight);
  // The position is the middle of the feet and the body reaches 0.35 to each side, so it stops at
  // 5.65.
  EXPECT_NEAR(bird.Position().x, 6 - 0.35f, 0.01f);
}

TEST_F(CharacterWorld, OneClimbsWallsAndOneBreaksThem) {
  // The wall is two cells thick and its top is at 5.
  for (int y = 0; y < 5; ++y) Put(T::Red, {{4, y}, {5, y}});
  JCharacterController& climber = At(QUIB, 2.5f);
  // Height alone is not enough, as 4.9 may be passed while it still climbs. The state tells that
  // it stands again.
  Live(8, climber, Action::MoveRight,
       [&] { return climber.Position().y > 4.9f && climber.State() == CharacterState::Normal; });
  EXPECT_NEAR(climber.Position().y, 5, 0.05f);
  JCharacterController& strong = At(PEMBIT, 2.5f);
  // The far side of the wall is at 6, so 6.5 means that it has come all the way through.
  Live(5, strong, Action::MoveRight, [&] { return strong.Position().x > 6.5f; });
  EXPECT_GT(strong.Position().x, 6.5f);
  EXPECT_TRUE(world.CurrentRealm().jellies.JellyAtPosition({4, 2})) << "only what was in its way";
}

TEST_F(CharacterWorld, JelliesDoWhatTheyAreFor) {
  struct Case {
    T under;
    float least, most;  // how high the middle of its feet comes within a second
  };
  for (const Case& c :
       {Case{T::Red, 3, 3.01f}, {T::Bouncy, 4.2f, 5.2f}, {T::SuperBounce, 7, 9.5f}, {T::Sticky, 3, 3.01f}}) {
    // The top of this row is at 3, and the character is dropped from 3.3. Each case draws over the
    // jellies of the one before.
    Put(c.under, {{0, 2}, {1, 2}, {2, 2}});
    JCharacterController& character = At(PEMBIT, 1.2f, 3.3f);
    // The fall ends when it is thrown up or stands. Otherwise the 3.3 from which it was dropped
    // would count as the highest point.
    Live(0.3f, character, Action::None,
         [&] { return character.Velocity().y > 0 || character.State() == CharacterState::Normal; });
    float highest = character.Position().y;
    // This never asks for an end: it is used to look at the height in each frame of the whole
    // second.
    Live(1, character, Action::None, [&] {
      highest = std::max(highest, character.Position().y);
      return false;
    });
    // With the tolerances, red passes from 2.98 to 3.31 and bouncy from 4.18 to 5.5.
    EXPECT_GE(highest + 0.02f, c.least) << static_cast<int>(c.under);
    EXPECT_LE(highest, c.most + 0.3f) << static_cast<int>(c.under);
  }
  // The row is still sticky from the last case of the loop, so the order of the cases matters
  // here.
  JCharacterController& stuck = At(PEMBIT, 1.5f, 3);
  Live(0.3f, stuck);
  Live(1, stuck, Action::MoveRight);
  EXPECT_NEAR(stuck.Position().x, 1.5f, 0.1f) << "a sticky jelly holds it";
}

TEST_F(CharacterWorld, TransportCarriesAroundCornersAndBackFromDeadEnds) {
  // The way goes up at 3, turns right in the fourth row and ends at the right edge of the last
  // cell, which is 6.
  Put(T::Transport, {{3, 0}, {3, 1}, {3, 2}, {3, 3}, {4, 3}, {5, 3}});
  JCharacterController& character = At(PEMBIT, 1.5f);
  Live(2, character, Action::MoveRight, [&] { return character.IsHidden(); });
  ASSERT_TRUE(character.IsHidden());
  Live(4, character, Action::None, [&] { return !character.IsHidden(); });
  EXPECT_GT(character.Position().x, 6);
  // This one is entered from the right at -5, and the red jelly behind -8 closes its other end.
  Put(T::Transport, {{-6, 0}, {-7, 0}, {-8, 0}});
  Put(T::Red, {{-9, 0}});
  JCharacterController& second = At(QUIB, -3.5f);
  Live(2, second, Action::MoveLeft, [&] { return second.IsHidden(); });
  Live(6, second, Action::None, [&] { return !second.IsHidden(); });
  // Live also returns when its time is up, so this tells a character that came out from one that
  // is stuck inside.
  EXPECT_FALSE(second.IsHidden());
  EXPECT_GT(second.Position().x, -5.5f) << "the far end was shut";
}

TEST_F(CharacterWorld, CrumbledJelliesComeBackWhenNobodyIsThere) {
  Put(T::Crumbling, {{0, 3}});
  JCharacterController& character = At(PEMBIT, 0.5f, 4);
  // The jelly has to hold for 0.8 seconds under somebody and be gone after 1.3.
  Live(0.8f, character);
  EXPECT_TRUE(world.CurrentRealm().jellies.JellyAtPosition({0, 3}));
  Live(0.5f, character);
  EXPECT_FALSE(world.CurrentRealm().jellies.JellyAtPosition({0, 3}));
  EXPECT_EQ(world.orders.Count(), 1u);
  int asked = 0;
  auto execute = [&](const SpawnOrder& order) {
    EXPECT_EQ(order.position, (Cell{0, 3}));
    // The first two answers keep the order waiting, and it is asked again at the next call. The
    // third ends it, so the calls left over do not raise the count.
    return ++asked < 3 ? OrderManager::Result::Working : OrderManager::Result::Done;
  };
  world.orders.Process(1.9f, execute);
  EXPECT_EQ(asked, 0);
  for (int i = 0; i < 5; ++i) world.orders.Process(0.2f, execute);
  EXPECT_EQ(asked, 3);
}

TEST_F(CharacterWorld, IsSavedWithEverybodyAndWhatIsStillToCome) {
  {
    // This world hides the fixture's own. It is gone at the end of the block, before the next one
    // opens the same folder, so what is found later comes from the files.
    World world(folder);
    EXPECT_TRUE(world.IsNew());
    world.characters.Characters[QUIB].Position = {7.5f, 2};
    world.characters.Characters[QUIB].IsOnMovingPlatform = true;
    world.characters.Characters[QUIB].MovingObjectPosition = {7, 1};
    world.orders.PlaceOrder({2, 1.5f, {-3, 4}, 1, Jelly(CompoundType(T::Crumbling, T::Red))});
    world.Save();
  }
  World world(folder);
  EXPECT_FALSE(world.IsNew());
  EXPECT_EQ(world.characters.Characters[QUIB].Position, engine::Vector2(7.5f, 2));
  EXPECT_EQ(world.characters.Characters[QUIB].MovingObjectPosition, (Cell{7, 1}));
  // Nobody moved this one, so it is saved at the place where it begins.
  EXPECT_EQ(world.characters.Characters[SWOOPIT].Position, engine::Vector2(2, 0));
  // The order was placed with 1.5, so 1.6 seconds are enough to make it due.
  world.orders.Process(1.6f, [](const SpawnOrder& order) {
    EXPECT_EQ(order.jelly.CompoundType, CompoundType(T::Crumbling, T::Red));
    return OrderManager::Result::Done;
  });
  EXPECT_EQ(world.orders.Count(), 0u);
}

}  // namespace
