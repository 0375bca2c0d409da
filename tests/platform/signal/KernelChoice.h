#pragma once

#include "platform/signal/Kernels.h"

#include <gtest/gtest.h>
#include <utility>

// Runs a test with the routines for every processor and, where this one has what they need, with those for newer ones.
template <typename Test>
void WithEachKernels(Test test)
{
    for (const MKernels* kernels : { &commonKernels, &wideKernels }) {
        if (kernels == &wideKernels && !CanUseWideKernels())
            continue;
        SCOPED_TRACE(kernels == &wideKernels ? "wide kernels" : "common kernels");
        const MKernels* const before = std::exchange(ChosenKernels(), kernels);
        test();
        ChosenKernels() = before;
    }
}
