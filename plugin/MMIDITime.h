#pragma once

// When something happens: the sample of the present block, and the song's position in quarter notes.
struct MMIDITime {
    int sampleOffset = 0;
    double position = 0;
};
