#pragma once

class MWindows;

// Tells the loader of descriptions (MXmlLoader) every kind of control, by the name of its element.
void InstallControlCreators(MWindows& windows);
