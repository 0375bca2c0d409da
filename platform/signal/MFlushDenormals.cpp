#include "platform/signal/MFlushDenormals.h"

#include <xmmintrin.h>

// Results below the normal range become zero, and so do operands.
static constexpr unsigned flushBits = 0x8040;

MFlushDenormals::MFlushDenormals()
    : previous(_mm_getcsr())
{
    // Writing the register costs more than reading it, and the caller has often set it already.
    if ((previous & flushBits) != flushBits)
        _mm_setcsr(previous | flushBits);
}

MFlushDenormals::~MFlushDenormals()
{
    if ((previous & flushBits) != flushBits)
        _mm_setcsr(previous);
}
