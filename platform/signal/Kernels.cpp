#include "platform/signal/Kernels.h"

bool CanUseWideKernels()
{
    return __builtin_cpu_supports("avx2") && __builtin_cpu_supports("fma");
}

const MKernels*& ChosenKernels()
{
    static const MKernels* chosen = CanUseWideKernels() ? &wideKernels : &commonKernels;
    return chosen;
}
