#pragma once

#include <cstddef>
#include <gtest/gtest.h>

// Checks a field's offset, for records that hosts read byte by byte.
#define EXPECT_FIELD_AT(record, field, offset)                                                                         \
    EXPECT_EQ(offsetof(record, field), static_cast<std::size_t>(offset)) << #record "." #field
