#pragma once

#include "Score.h"

namespace synth {

/// Plays all notes together, in one room, at the loudness that the sound asks for. The end of a loop rings on
/// in its beginning, so that nobody hears the seam.
Stereo mix(const Sound& sound);

}  // namespace synth
