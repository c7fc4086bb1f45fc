#pragma once
#include "../../src/engine/files/BakedIndex.h"
#include "Files.h"

// Plays a sound's text source into the cache, unless that was done before, and writes it below the baked folder.
//
// The first line of a source says what it is:   # 2101 interface: what one hears      (% instead of # in .abc)
//   the ids that play it, its class (which sets its loudness), a description.
// A .sox source is a list of layers, one a line, all starting together and added up as loud as they are:
//   synth 0.1 sine 1047 fade l 0 0.1 0.1      a call of sox from silence; this line is its effects
//   @0.25 synth …                             the same, 0.25 s later
//   all lowpass 5000                          effects on the sum of all layers
// An .abc source is a tune in ABC notation; the same layers may stand in it behind %%sox. Music names its length in
// %%bars. With "%%from other.ogg.abc" it is that tune, and the fields that follow (Q: a tempo, say) replace the other's.
BakedSound BakeSound(const std::string& key, const fs::path& source, const fs::path& baked, const fs::path& cache);
