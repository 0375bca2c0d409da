#pragma once

class MStream;
class MXMLElement;

// Adds to the root what is left of a damaged library: its folders, and every preset that is complete, before the damage
// and behind it. Two libraries that were pasted into one file become one.
void SalvagePresets(MXMLElement& root, MStream& damaged);
