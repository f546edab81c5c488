/*
 * Checks a cross-fade between two pictures by painting plain colours on the canvas of a Dissolve
 * and reading one pixel after each show. Red stands for the old picture and blue or black for the
 * next, so the red that is left measures the fade. The tests pass the time in themselves.
 */
#include <gtest/gtest.h>

#include "platform/display/Dissolve.h"

namespace kv {
namespace {

class Dissolving : public testing::Test {
protected:
    Dissolving() {
        // SDL reads this hint when video starts, so it has to come first.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        window = SDL_CreateWindow("", 0, 0, 64, 64, SDL_WINDOW_HIDDEN);
        renderer = SDL_CreateRenderer(window, -1, 0);
        dissolve = std::make_unique<Dissolve>(renderer);
    }
    ~Dissolving() override {
        // Must go before the renderer it was made with; members would be destroyed only after this
        // body.
        dissolve.reset();
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    void paint(u8 red, u8 blue) {
        SDL_SetRenderTarget(renderer, dissolve->canvas());
        SDL_SetRenderDrawColor(renderer, red, 0, blue, 255);
        SDL_RenderClear(renderer);
        SDL_SetRenderTarget(renderer, nullptr);
    }
    /// How much red is left on the screen.
    int redAt(u64 now) {
        dissolve->show(now);
        u8 pixel[4];
        const SDL_Rect middle{32, 32, 1, 1};
        SDL_RenderReadPixels(renderer, &middle, SDL_PIXELFORMAT_RGBA32, pixel, 4);
        return pixel[0];
    }

    SDL_Window* window;
    SDL_Renderer* renderer;
    std::unique_ptr<Dissolve> dissolve;
};

TEST_F(Dissolving, TheLastPictureFadesOverTheNextOne) {
    paint(255, 0);
    EXPECT_EQ(redAt(1000), 255);
    dissolve->begin(150);
    paint(0, 255);
    int before = redAt(1016);
    EXPECT_EQ(before, 255);
    // The fade counts from its first show at 1016, where red is still full. It lasts until 1166,
    // so the last step, 1160, is still within it.
    for (u64 now = 1032; now < 1168; now += 16) {
        const int red = redAt(now);
        EXPECT_LT(red, before);
        before = red;
    }
    EXPECT_EQ(redAt(1200), 0);
    redAt(1216);
    EXPECT_FALSE(dissolve->isFading());
}

TEST_F(Dissolving, APictureThatNobodyHasSeenDoesNotFade) {
    paint(255, 0);
    redAt(1000);
    dissolve->begin(150);
    paint(0, 0);  // isn't whole, and isn't shown
    dissolve->begin(150);
    paint(0, 255);
    EXPECT_EQ(redAt(1016), 255);
}

TEST_F(Dissolving, AChangeWhileItFadesBeginsWithWhatIsOnTheScreen) {
    paint(255, 0);
    redAt(1000);
    dissolve->begin(150);
    paint(0, 255);
    for (const u64 now : {1016, 1040, 1064, 1088})
        redAt(now);
    const int mixed = redAt(1088);
    EXPECT_GT(mixed, 50);
    EXPECT_LT(mixed, 200);
    dissolve->begin(150);
    paint(0, 0);
    // At the same moment the new fade must begin with the mixed colour, not with either picture.
    EXPECT_NEAR(redAt(1088), mixed, 3);
}

}  // namespace
}  // namespace kv
