# Several checkouts share one ccache, except for precompiled headers, which contain the paths shown in compiler messages. So ccache tells
# objects apart by a checksum of the header's text, which is the same in every checkout.
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  add_compile_options(-fpch-preprocess)
  set(precompiled_ending gch)
else()
  add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
  set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include-pch <PCH_FILE>) # as ccache knows it
  set(precompiled_ending pch)
endif()
set(cached ${CMAKE_COMMAND} -E env CCACHE_DEPEND=1 CCACHE_SLOPPINESS=pch_defines,time_macros)
set(CMAKE_CXX_COMPILER_LAUNCHER ${cached} CCACHE_PCH_EXTSUM=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})

function(korvastel_share_precompiled name)
  set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "${cached};${CCACHE}")
  set(header ${CMAKE_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx)
  set(compiled ${header}.${precompiled_ending})
  set(sum "${CMAKE_CXX_COMPILER} ${CMAKE_CXX_FLAGS} -std=c++20 -I${CMAKE_SOURCE_DIR} -w -E ${header} | sed 's#${CMAKE_SOURCE_DIR}/##g' | sha1sum")
  add_custom_command(OUTPUT ${compiled}.sum COMMAND sh -c "${sum} >${compiled}.sum" DEPENDS ${compiled} VERBATIM)
  add_custom_target(${name}_sum DEPENDS ${compiled}.sum)
endfunction()
