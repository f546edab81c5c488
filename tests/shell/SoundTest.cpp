/*
 * Plays real files through SDL_mixer and counts what can be heard while the game goes to the
 * background, comes back, or has its sound switched off. The tests ask SoundTool and GameSoundTool
 * for sounds, while SoundManager and ApplicationManager react to the settings and to the device's
 * signals. Every count settles first, so it never catches a sound half loaded or half faded.
 */
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include "core/ResPath.h"
#include "platform/io/Device.h"
#include "shell/SoundManager.h"
#include "shell/SoundTool.h"
#include "shell/SystemSetModel.h"
#include "shell/start/ApplicationManager.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

struct SoundsTest : testing::Test {
    /// Until all that was asked for has been read and faded in, and what is short is over.
    static void settle() {
        clock().advance(0);  // reads the files
        EXPECT_TRUE(turnUntilAllIsLoaded());
        clock().play(2000);
    }
    // Music counts as one at most, each channel as one. A paused channel still counts as playing
    // for Mix_Playing(), so the pause is asked for separately. The argument -1 only reads a volume
    // or the number of channels.
    static int heard() {
        settle();
        int count = Mix_PlayingMusic() && !Mix_PausedMusic() && Mix_VolumeMusic(-1) > 0;
        for (int channel = 0; channel < Mix_AllocateChannels(-1); ++channel)
            count += Mix_Playing(channel) && !Mix_Paused(channel) && Mix_Volume(channel, -1) > 0;
        return count;
    }
    static void leave() { device().deactivated.send(); }
    static void comeBack() { device().activated.send(); }

    SoundManager manager;
    ApplicationManager application;
    SystemSetModel& settings = SystemSetModel::getInstance();
};

TEST_F(SoundsTest, MusicRestsInTheBackground) {
    for (const char* system : {"Desktop", "iPhone"}) {
        device().facts.systemText = system;
        SoundTool::playMusic(ResPath::MP3_LOGIN_BGM);
        leave();  // while it fades in
        EXPECT_EQ(heard(), 0) << system;
        // Asked for in the background, so it has to wait; after the return it is the only music.
        SoundTool::playMusic(ResPath::MP3_BATTLE_BGM);
        EXPECT_EQ(heard(), 0) << system;
        comeBack();
        EXPECT_EQ(heard(), 1) << system;
    }
}

TEST_F(SoundsTest, MusicThatIsSwitchedOffIsForgotten) {
    settings.setIsMusicOn(false);
    SoundTool::playMusic(ResPath::MP3_LOGIN_BGM);
    EXPECT_EQ(heard(), 0);
    // Music asked for while switched off is remembered and starts now. Switching off music that is
    // playing drops it, so the next switch brings nothing back.
    settings.setIsMusicOn(true);
    EXPECT_EQ(heard(), 1);
    settings.setIsMusicOn(false);
    settings.setIsMusicOn(true);
    EXPECT_EQ(heard(), 0);
}

TEST_F(SoundsTest, MusicIsNotCutOff) {
    SoundTool::playMusic(ResPath::MP3_LOGIN_BGM);
    EXPECT_EQ(heard(), 1);
    SoundTool::stopMusic();
    // Read before heard(), whose two seconds are long enough for the fade to end.
    EXPECT_EQ(Mix_FadingMusic(), MIX_FADING_OUT);
    EXPECT_EQ(heard(), 0);
}

TEST_F(SoundsTest, LoopsGoOnAfterTheBackgroundUnlessThePlayerWantsNone) {
    const u32 loop = SoundTool::playLoopSoundEffect(ResPath::MP3_LOGIN_BGM);
    GameSoundTool::instance().play(ResPath::MP3_LOGIN_BGM);
    EXPECT_EQ(heard(), 2);
    leave();
    // The signals may come twice in a row; a second one must neither pause nor resume anything
    // again.
    leave();
    EXPECT_EQ(heard(), 0);
    comeBack();
    comeBack();
    EXPECT_EQ(heard(), 2);

    settings.setIsSoundEffectOn(false);
    // A loop asked for while sounds are off starts once they are on again, a single sound is lost:
    // 2 + 1 = 3.
    SoundTool::playLoopSoundEffect(ResPath::MP3_LOGIN_BGM);
    SoundTool::playSoundEffect(ResPath::MP3_LOGIN_BGM);
    leave();
    comeBack();
    EXPECT_EQ(heard(), 0);
    settings.setIsSoundEffectOn(true);
    EXPECT_EQ(heard(), 3);
    SoundTool::stopLoopSoundEffect(loop);
    EXPECT_EQ(heard(), 2);
}

TEST_F(SoundsTest, FiveSoundsWithAnIdPlayAtOnce) {
    GameSoundTool& tool = GameSoundTool::instance();
    for (i32 id = 1; id <= 5; ++id)
        EXPECT_EQ(tool.play(ResPath::MP3_LOGIN_BGM), id);
    // All five places are taken. The refusal uses up no id, and a freed place doesn't give its old
    // one back: after stop(3) the next is 6.
    EXPECT_EQ(tool.play(ResPath::MP3_LOGIN_BGM), -1);
    tool.stop(3);
    EXPECT_EQ(tool.play(ResPath::MP3_SHOW_TIP, 1), 6);
    settle();
    // A short sound that is over is let go by itself.
    EXPECT_EQ(tool.getMp3PlayerById(6), nullptr);
}

}  // namespace
}  // namespace kv
