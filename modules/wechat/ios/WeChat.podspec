Pod::Spec.new do |s|
  s.name           = 'WeChat'
  s.version        = '1.0.0'
  s.summary        = 'Hands calls of the app to the WeChat open SDK'
  s.author         = 'Lumora'
  s.homepage       = 'https://lumora.example'
  s.license        = 'UNLICENSED'
  s.platforms      = { :ios => '16.4' }
  s.swift_version  = '5.9'
  s.source         = { :path => '.' }
  s.static_framework = true
  s.source_files   = '**/*.{h,swift}'
  s.pod_target_xcconfig = { 'DEFINES_MODULE' => 'YES' }

  s.dependency 'ExpoModulesCore'
  s.dependency 'WechatOpenSDK-XCFramework', '~> 2.0.5'
end
